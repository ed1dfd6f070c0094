#pragma once

#include <curl/curl.h>
#include <openssl/types.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/SynchronizedList.h"
#include "engine/net/Http.h"
#include "engine/net/PartFile.h"

namespace engine {

// One exchange with a server, as Http's thread sees it. The main thread hands it over, reads only the
// atomic members, and has it back once it is finished.
class Transfer {
public:
    Transfer(Http::Id id, HttpRequest request, std::vector<std::string> trusted);
    ~Transfer();
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    const Http::Id Id;
    const bool ToFile;
    std::atomic<int64_t> Downloaded = 0;
    // All that has gone over the line, in bytes.
    std::atomic<int64_t> Sent = 0, Received = 0;
    std::atomic<bool> Cancelled = false;
    std::atomic<bool> Finished = false;
    HttpAnswer Answer;

private:
    friend class TransferThread;

    // Null when the request can't be sent; the answer then says why.
    CURL* Open(TransferThread& thread);
    bool SetMethod();
    bool SetHeaders();
    void SetSecurity();
    void Close(CURLcode code);
    void Release();
    void Fail(HttpResult result, std::string_view error);

    bool TakeHeader(std::string_view line);
    bool TakeBody(std::string_view bytes);

    HttpRequest _request;
    std::vector<std::string> _trusted;
    TransferThread* _thread = nullptr;
    CURL* _handle = nullptr;
    curl_slist* _headers = nullptr;
    char _errorText[CURL_ERROR_SIZE] = "";
    std::string _statusLine;
    std::string _dataError;
    std::optional<PartFile> _file;
    bool _bodyBegun = false;
};

// Runs the transfers of Http, all on one thread.
class TransferThread {
public:
    TransferThread();
    ~TransferThread();  // drops what is in flight

    void Start(std::shared_ptr<Transfer> transfer);
    void Wake();
    // Those that were finished since the last call, in their order.
    std::vector<std::shared_ptr<Transfer>> TakeFinished();

    // Waits until the condition holds, which may change whenever bytes or answers arrive.
    template <class Condition>
    bool WaitUntil(std::chrono::steady_clock::time_point end, Condition condition) {
        std::unique_lock lock(_mutex);
        return _arrived.wait_until(lock, end, condition);
    }
    void NotifyArrival();

    // The system's certificates and those of the files, which are read at each call. For the thread only.
    X509_STORE* LoadCertificates(const std::vector<std::string>& files);

private:
    void Run();
    void BeginNew();
    void DropCancelled();
    void CollectFinished();
    void Finish(std::shared_ptr<Transfer> transfer);

    CURLM* _multi;
    // Touched by the thread only.
    std::vector<std::shared_ptr<Transfer>> _running;
    X509_STORE* _certificates = nullptr;

    SynchronizedList<std::shared_ptr<Transfer>> _new;
    std::mutex _mutex;
    std::condition_variable _arrived;
    bool _stopping = false;
    std::vector<std::shared_ptr<Transfer>> _finished;

    std::thread _thread;
};

}  // namespace engine
