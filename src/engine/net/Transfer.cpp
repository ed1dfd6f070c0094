/*
 * Runs HTTP exchanges on one background thread that drives a curl multi handle. Start queues a
 * transfer and wakes the loop, which opens it and adds its easy handle; curl's callbacks then fill
 * the answer or the part file. CollectFinished turns curl's result into the answer, releases the
 * transfer's resources and puts it on the list that TakeFinished empties. While a transfer runs,
 * its handle, file and answer belong to that thread, and other threads use the atomic members or
 * what _mutex guards. An easy handle is taken out of the multi handle before it is cleaned up.
 */
#include "engine/net/Transfer.h"

#include <arpa/inet.h>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <signal.h>

#include <algorithm>
#include <new>

#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr long ConnectSeconds = 30;
constexpr long SilentSeconds = 30;  // after which a line without a time-out counts as dead

// inet_pton accepts only dotted IPv4, so of the numeric hosts those whose first byte is 127 count.
// curl returns an IPv6 host with its brackets, hence the form compared here.
bool IsThisMachine(const char* host) {
    in_addr address{};
    return std::string_view(host) == "localhost" || std::string_view(host) == "[::1]" ||
           (inet_pton(AF_INET, host, &address) == 1 && ntohl(address.s_addr) >> 24 == 127);
}

// Reads the address as the transfer itself will; `from` completes that of a redirect. Plain HTTP is for this
// machine only.
struct Address {
    bool IsValid = false;
    bool IsLoopback = false;
    std::string Host;

    // A handle that already holds an address resolves a relative one against it, so "/b" keeps the
    // host of `from`. When the text can't be read, Host stays empty and IsValid false.
    explicit Address(const std::string& text, const std::string& from = {}) {
        CURLU* url = curl_url();
        char* scheme = nullptr;
        char* host = nullptr;
        curl_url_set(url, CURLUPART_URL, from.c_str(), 0);
        if (curl_url_set(url, CURLUPART_URL, text.c_str(), 0) == CURLUE_OK &&
            curl_url_get(url, CURLUPART_SCHEME, &scheme, 0) == CURLUE_OK &&
            curl_url_get(url, CURLUPART_HOST, &host, 0) == CURLUE_OK) {
            Host = host;
            IsLoopback = IsThisMachine(host);
            IsValid =
                std::string_view(scheme) == "https" || (std::string_view(scheme) == "http" && IsLoopback);
        }
        // Host has its own copy by now. The strings are still null if a step failed, which
        // curl_free accepts.
        curl_free(scheme);
        curl_free(host);
        curl_url_cleanup(url);
    }
};

// curl takes each header as one line of text, so a line end in a value would begin a second
// header, and a colon or semicolon in a name would change how the line is read. The length 3 is
// given because the literal would otherwise end at its zero byte.
bool IsHeaderSafe(std::string_view name, std::string_view value) {
    constexpr std::string_view LineEnds("\r\n\0", 3);
    return !name.empty() && name.find_first_of(" :;") == name.npos &&
           name.find_first_of(LineEnds) == name.npos && value.find_first_of(LineEnds) == value.npos;
}

// Time-outs and refused certificates get their fixed texts. For the rest curl's error buffer is
// more exact than the general text for the code, but it can be empty.
std::string_view DescribeError(CURLcode code, const char* text) {
    if (code == CURLE_OPERATION_TIMEDOUT) return Http::TimeoutError;
    if (code == CURLE_PEER_FAILED_VERIFICATION) return Http::CertificateError;
    return *text ? text : curl_easy_strerror(code);
}

}  // namespace

// ToFile has to read request.File before the request is moved away. That holds because the class
// declares ToFile ahead of _request; the order written here doesn't matter.
Transfer::Transfer(Http::Id id, HttpRequest request, std::vector<std::string> trusted)
    : Id(id), ToFile(!request.File.empty()), _request(std::move(request)), _trusted(std::move(trusted)) {}

Transfer::~Transfer() {
    Release();
}

// Can be called again, as the destructor does, since each pointer is left null. The handle goes
// before the header list, which curl uses without copying. The part file is let go here too, not
// when the last owner of the transfer disappears.
void Transfer::Release() {
    curl_easy_cleanup(std::exchange(_handle, nullptr));
    curl_slist_free_all(std::exchange(_headers, nullptr));
    _file.reset();
}

// Null means that Fail has filled the answer. The handle and headers made up to then stay in the
// members, so the caller has to call Release.
CURL* Transfer::Open(TransferThread& thread) {
    const Address address(_request.Url);
    if (!address.IsValid) {
        Fail(HttpResult::ConnectionError, "the address is not valid or not secure");
        return nullptr;
    }
    _thread = &thread;
    _handle = curl_easy_init();
    curl_easy_setopt(_handle, CURLOPT_ERRORBUFFER, _errorText);
    // Keeps curl from using signals for its time-outs, which would not work in a program with
    // several threads.
    curl_easy_setopt(_handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(_handle, CURLOPT_QUICK_EXIT, 1L);  // never waits for a name to be looked up
    curl_easy_setopt(_handle, CURLOPT_URL, _request.Url.c_str());
    // An empty proxy also overrides one set in the environment, which could not reach this
    // machine's own servers.
    if (address.IsLoopback) curl_easy_setopt(_handle, CURLOPT_PROXY, "");
    // A body may hold a token, or change something: it is not sent on to where the server points.
    curl_easy_setopt(_handle, CURLOPT_FOLLOWLOCATION, _request.Body ? 0L : 1L);
    // When a kept connection breaks, the library sends the request again, though it may have arrived.
    curl_easy_setopt(_handle, CURLOPT_FRESH_CONNECT, _request.Body ? 1L : 0L);
    curl_easy_setopt(_handle, CURLOPT_MAXREDIRS, 8L);
    curl_easy_setopt(_handle, CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
    // Less than one byte a second for 30 seconds ends the transfer with curl's time-out code,
    // which DescribeError turns into TimeoutError. A request with its own Timeout or Silence goes
    // without this watch.
    if (_request.Timeout == Duration() && _request.Silence == Duration()) {
        curl_easy_setopt(_handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(_handle, CURLOPT_LOW_SPEED_TIME, SilentSeconds);
    }
    // The empty string offers every encoding that curl was built with and has the body decoded
    // before TakeBody sees it.
    if (_request.Decode) curl_easy_setopt(_handle, CURLOPT_ACCEPT_ENCODING, "");
    SetSecurity();
    if (!SetMethod() || !SetHeaders()) {
        Fail(HttpResult::ConnectionError, "the request has an invalid method or header");
        return nullptr;
    }

    if (ToFile) {
        _file.emplace(_request.File, _request.FileSize, _request.FileSha256);
        if (!_file->IsOpen()) {
            Fail(HttpResult::DataError, "the download can't be stored");
            return nullptr;
        }
        // With 5000 bytes present the range is "5000-", which asks for everything from byte 5000
        // on. TakeBody finds out from the status whether the server complied. curl copies the
        // string, so a temporary is enough.
        Downloaded = _file->Size();
        if (Downloaded > 0) {
            curl_easy_setopt(_handle, CURLOPT_RANGE, (std::to_string(Downloaded) + "-").c_str());
        }
    }

    using Take = size_t (*)(char*, size_t, size_t, Transfer*);
    // curl_easy_setopt is variadic and would be passed the closure itself, so the lambdas are
    // turned into function pointers first. Returning another number than the size makes curl give
    // up the transfer; for a body, _dataError then holds the reason.
    const Take takeHeader = [](char* data, size_t, size_t size, Transfer* self) {
        return self->TakeHeader({data, size}) ? size : 0;
    };
    const Take takeBody = [](char* data, size_t, size_t size, Transfer* self) {
        return self->TakeBody({data, size}) ? size : 0;
    };
    curl_easy_setopt(_handle, CURLOPT_HEADERFUNCTION, takeHeader);
    curl_easy_setopt(_handle, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(_handle, CURLOPT_WRITEFUNCTION, takeBody);
    curl_easy_setopt(_handle, CURLOPT_WRITEDATA, this);
    const curl_xferinfo_callback takeProgress = [](void* self, curl_off_t, curl_off_t, curl_off_t,
                                                   curl_off_t sent) {
        static_cast<Transfer*>(self)->Sent = sent;
        return 0;
    };
    // Without this curl never calls the progress callback, and Sent would stay 0.
    curl_easy_setopt(_handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(_handle, CURLOPT_XFERINFOFUNCTION, takeProgress);
    curl_easy_setopt(_handle, CURLOPT_XFERINFODATA, this);
    return _handle;
}

// Only capital letters pass, so "get" or an empty method is refused and nothing but a single word
// can get into the request line.
bool Transfer::SetMethod() {
    const std::string& method = _request.Method;
    if (method.empty() || !std::ranges::all_of(method, [](char c) { return c >= 'A' && c <= 'Z'; })) {
        return false;
    }
    // Changing only the method's name would leave curl waiting for a body that an answer to HEAD
    // doesn't have.
    if (method == "HEAD") {
        curl_easy_setopt(_handle, CURLOPT_NOBODY, 1L);
    } else if (_request.Body || method == "POST") {
        // A POST without a body still gets an empty one, or curl would try to read it from its
        // input callback. The explicit size lets zero bytes through. curl keeps the pointer
        // without copying, so _request must stay unchanged until the handle is gone.
        const std::string_view body = _request.Body ? std::string_view(*_request.Body) : "";
        curl_easy_setopt(_handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
        curl_easy_setopt(_handle, CURLOPT_POSTFIELDS, body.data());
        // The body options make the request a POST; this replaces just the word, as for a PUT with
        // a body.
        if (method != "POST") curl_easy_setopt(_handle, CURLOPT_CUSTOMREQUEST, method.c_str());
    } else if (method != "GET") {
        curl_easy_setopt(_handle, CURLOPT_CUSTOMREQUEST, method.c_str());
    }
    return true;
}

bool Transfer::SetHeaders() {
    bool hasContentType = false;
    for (const auto& [name, value] : _request.Headers) {
        if (!IsHeaderSafe(name, value)) return false;
        // "Name;" is how an empty value is asked for; "Name:" would leave the header out.
        std::string line = name;
        line.append(value.empty() ? ";" : ": ").append(value);
        _headers = curl_slist_append(_headers, line.c_str());
        // IgnoreCase tells which of two names comes first, so they are equal when neither comes
        // before the other.
        hasContentType |= !HttpAnswer::IgnoreCase()(name, "Content-Type") &&
                          !HttpAnswer::IgnoreCase()("Content-Type", name);
    }
    // A form's type is the default of a POST only.
    if (!hasContentType && _request.Method != "POST") _headers = curl_slist_append(_headers, "Content-Type:");
    // A name with a bare colon removes a header that curl would add itself. With "Expect" in
    // place, curl would wait for the server's consent before sending the body.
    _headers = curl_slist_append(_headers, "Expect:");  // large bodies go at once
    curl_easy_setopt(_handle, CURLOPT_HTTPHEADER, _headers);
    return true;
}

void Transfer::SetSecurity() {
    // Plain HTTP is allowed here because Open has already refused it for other machines. Redirects
    // don't pass through that check, so they may lead to HTTPS only.
    curl_easy_setopt(_handle, CURLOPT_PROTOCOLS_STR, "https,http");
    curl_easy_setopt(_handle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(_handle, CURLOPT_SSLVERSION, long(CURL_SSLVERSION_TLSv1_2));
    curl_easy_setopt(_handle, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(_handle, CURLOPT_SSL_VERIFYHOST, 2L);
    // The thread's own certificates take the place of those that each connection would read again.
    curl_easy_setopt(_handle, CURLOPT_CAINFO, nullptr);
    curl_easy_setopt(_handle, CURLOPT_CAPATH, nullptr);
    curl_easy_setopt(_handle, CURLOPT_CA_CACHE_TIMEOUT, 0L);
    using Trust = CURLcode (*)(CURL*, SSL_CTX*, Transfer*);
    // Called when a TLS connection is set up. The "set1" form takes a reference of its own, so
    // that freeing the context leaves the thread's store alive for the next connection.
    const Trust trust = [](CURL*, SSL_CTX* context, Transfer* self) {
        SSL_CTX_set1_cert_store(context, self->_thread->LoadCertificates(self->_trusted));
        return CURLE_OK;
    };
    curl_easy_setopt(_handle, CURLOPT_SSL_CTX_FUNCTION, trust);
    curl_easy_setopt(_handle, CURLOPT_SSL_CTX_DATA, this);
}

// Gets one line at a time: the status line, the headers, then the blank line that ends them.
bool Transfer::TakeHeader(std::string_view line) {
    Received += int64_t(line.size());
    if (line.starts_with("HTTP/")) {
        // Of several answers (a redirect, say) the last one counts.
        _statusLine = Trim(line);
        Answer.Headers.clear();
        return true;
    }
    const size_t colon = line.find(':');
    if (colon == line.npos) {
        // All headers are there. When they lead to another host, the library itself leaves only some of the
        // request's headers behind.
        const auto next = Answer.Headers.find("Location");
        // A relative Location is completed from the request's address and so keeps the host and
        // the headers. One that can't be read has an empty host, which counts as another. Once
        // removed, the headers stay off for later redirects too.
        if (next != Answer.Headers.end() && !curl_strequal(Address(next->second, _request.Url).Host.c_str(),
                                                           Address(_request.Url).Host.c_str()))
            curl_easy_setopt(_handle, CURLOPT_HTTPHEADER, nullptr);
        return true;
    }
    const std::string_view value = Trim(line.substr(colon + 1));
    // A header that comes twice is joined into one value: "a" and then "b" become "a, b".
    const auto [header, isNew] = Answer.Headers.try_emplace(std::string(line.substr(0, colon)), value);
    if (!isNew) header->second.append(", ").append(value);
    return true;
}

bool Transfer::TakeBody(std::string_view bytes) {
    Received += int64_t(bytes.size());
    long status = 0;
    curl_easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &status);
    // Only the body of a success goes into the file; an error page goes into Answer.Body and can't
    // spoil the bytes collected so far. Status 206 means that the server goes on where the range
    // began. The check for it is made once, at the first piece, as a restart at a later one would
    // throw away what has just arrived.
    if (_file && status < 300) {
        // A server that ignores the wish to go on sends all from the start.
        if (!std::exchange(_bodyBegun, true) && status != 206) _file->Restart();
        if (!_file->Append(bytes)) {
            _dataError = "the download can't be stored";
            return false;
        }
        Downloaded = _file->Size();
        // Comes after Downloaded is set, so that a waiter that is woken sees the new count.
        _thread->NotifyArrival();
    } else {
        // Checked before adding, so the body never outgrows the limit: with a limit of 100 and 90
        // present, 10 more bytes pass and 11 end the transfer.
        if (int64_t(Answer.Body.size() + bytes.size()) > _request.LargestBody) {
            _dataError = "the answer is too large";
            return false;
        }
        Answer.Body += bytes;
        Downloaded = int64_t(Answer.Body.size());
    }
    return true;
}

// Replaces the whole answer, so headers, body and status that had already arrived are gone.
void Transfer::Fail(HttpResult result, std::string_view error) {
    Answer = {.Result = result, .Error = std::string(error)};
}

// Must run before Release, as it still asks the handle for the status. _dataError comes first
// because a callback that gave up reaches curl's result only as a general write error. The file is
// put in its place only after a complete transfer with a status below 300.
void Transfer::Close(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &status);
    if (!_dataError.empty()) {
        Fail(HttpResult::DataError, _dataError);
    } else if (code == CURLE_BAD_CONTENT_ENCODING) {
        Fail(HttpResult::DataError, DescribeError(code, _errorText));
    } else if (code != CURLE_OK) {
        Fail(HttpResult::ConnectionError, DescribeError(code, _errorText));
    } else {
        Answer.Status = int(status);
        if (status >= 400) {
            Answer.Result = HttpResult::ProtocolError;
            Answer.Error = _statusLine;
            // What was downloaded earlier does not fit the server's file.
            if (_file && status == 416) _file->Restart();
        } else if (_file && status < 300) {
            if (std::string error = _file->Finish(); !error.empty()) Fail(HttpResult::DataError, error);
        }
    }
}

TransferThread::TransferThread() {
    // Being static, this runs once for the process, and a failure is remembered for later objects
    // as well.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = ready == CURLE_OK ? curl_multi_init() : nullptr;
    if (!_multi) throw std::bad_alloc();
    // Started last, because Run uses _multi at once.
    _thread = std::thread([this] { Run(); });
}

TransferThread::~TransferThread() {
    {
        const std::lock_guard lock(_mutex);
        _stopping = true;
    }
    // Without the wake-up, join could wait for the rest of an idle poll, up to a minute. After it
    // nothing else touches _running, so the handles can be removed here.
    Wake();
    _thread.join();
    for (const auto& transfer : _running) {
        curl_multi_remove_handle(_multi, transfer->_handle);
    }
    _running.clear();
    curl_multi_cleanup(_multi);
    X509_STORE_free(_certificates);
}

// The system's certificates are loaded once, on the first call. The files are read each time, so
// one that appears later counts from the next connection on.
X509_STORE* TransferThread::LoadCertificates(const std::vector<std::string>& files) {
    if (!_certificates) {
        _certificates = X509_STORE_new();
        X509_STORE_set_default_paths(_certificates);
    }
    for (const std::string& file : files) {
        X509_STORE_load_file(_certificates, file.c_str());
    }
    // Errors left in OpenSSL's queue for this thread could be taken for failures of the next TLS
    // call.
    ERR_clear_error();  // a file may not be there yet
    return _certificates;
}

void TransferThread::Start(std::shared_ptr<Transfer> transfer) {
    // Added before the wake-up, so that the woken loop finds it. A wake-up sent while the thread
    // isn't polling makes its next poll return at once.
    _new.Add(std::move(transfer));
    Wake();
}

void TransferThread::Wake() {
    curl_multi_wakeup(_multi);
}

std::vector<std::shared_ptr<Transfer>> TransferThread::TakeFinished() {
    const std::lock_guard lock(_mutex);
    return std::exchange(_finished, {});
}

// The lock keeps a waiter from missing the news between testing its condition and falling asleep.
void TransferThread::NotifyArrival() {
    const std::lock_guard lock(_mutex);
    _arrived.notify_all();
}

void TransferThread::Run() {
    // Signals are the main thread's; a connection that broke while it was written to would raise one.
    sigset_t all;
    sigfillset(&all);
    pthread_sigmask(SIG_BLOCK, &all, nullptr);

    while (true) {
        int running = 0;
        curl_multi_perform(_multi, &running);
        CollectFinished();
        // Last, since some versions of the library forget a wake-up that comes during the steps above.
        {
            const std::lock_guard lock(_mutex);
            if (_stopping) return;
        }
        // Adding a handle makes a curl timer due at once, so the poll below returns soon and the
        // next round starts the transfer. A cancellation without a wake-up is noticed after a
        // second at most while something runs.
        BeginNew();
        DropCancelled();
        // Without a transfer there is nothing to do until somebody wakes it.
        curl_multi_poll(_multi, nullptr, 0, _running.empty() ? 60'000 : 1000, nullptr);
    }
}

void TransferThread::BeginNew() {
    for (auto& transfer : _new.TakeAll()) {
        if (transfer->Cancelled) continue;
        if (CURL* handle = transfer->Open(*this)) {
            curl_multi_add_handle(_multi, handle);
            _running.push_back(std::move(transfer));
        } else {
            // Released before Finish, since after that another thread may already hold the
            // transfer.
            transfer->Release();
            Finish(std::move(transfer));
        }
    }
}

// A cancelled transfer is just dropped: it doesn't enter the finished list, and Finished stays
// false.
void TransferThread::DropCancelled() {
    std::erase_if(_running, [&](const std::shared_ptr<Transfer>& transfer) {
        if (!transfer->Cancelled) return false;
        curl_multi_remove_handle(_multi, transfer->_handle);
        transfer->Release();
        return true;
    });
}

void TransferThread::CollectFinished() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Copied out because the message is no longer valid once its handle is removed.
        CURL* handle = message->easy_handle;
        const CURLcode code = message->data.result;
        // There is always a match, since BeginNew puts each handle it adds into _running. The
        // pointer is moved out before erasing, to keep the transfer alive for the steps below.
        const auto done = std::ranges::find(_running, handle, &Transfer::_handle);
        std::shared_ptr<Transfer> transfer = std::move(*done);
        _running.erase(done);
        transfer->Close(code);
        curl_multi_remove_handle(_multi, handle);
        transfer->Release();
        Finish(std::move(transfer));
    }
}

void TransferThread::Finish(std::shared_ptr<Transfer> transfer) {
    const std::lock_guard lock(_mutex);
    // Set under the same lock as the list, so a waiter that sees Finished will also find the
    // transfer in TakeFinished.
    transfer->Finished = true;
    _finished.push_back(std::move(transfer));
    _arrived.notify_all();
}

}  // namespace engine
