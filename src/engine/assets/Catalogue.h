#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Time.h"

namespace engine {

// The content that does not ship with the program. A host offers a list of all its files; they come in packs,
// and each pack belongs to a label. The game keeps the list up to date and downloads the labels that it
// needs; what is on the device serves without a network too. Files are then read through Assets.
//
// Every question is answered in a later frame, those that need no network in the order in which they were
// asked. An error says "ConnectionError" when the host could not be reached.
class Catalogue {
public:
    using Done = std::function<void(const std::string& error)>;  // empty when all went well

    Catalogue();
    ~Catalogue();

    // The address below which the list and the packs lie.
    void SetHost(std::string url) { _host = std::move(url); }

    // Whether the host has another list than the device. False also when that can't be found out, or the host
    // is silent for longer than the patience lasts.
    void CheckForUpdate(Duration patience, std::function<void(bool found)> done);
    // Goes over to the host's list. The one on the device stays until Keep: a start without a network finds
    // everything as it was.
    void Update(Done done);
    // Puts the new list in the place of the old one, now that all that is needed of it is here. A label that
    // has not come, but is here in its old version, stays as it was.
    void Keep();
    // Goes back to the list that the last Keep has left. False when that is in use already, or there is none.
    bool GoBack();
    // Makes sure that there is a list, and that the packs on the device are whole. Damaged ones are deleted.
    void Initialize(Done done);

    // The bytes of the label that are still to be downloaded.
    void GetDownloadSize(const std::string& label,
                         std::function<void(int64_t bytes, const std::string& error)> done);
    // Downloads the packs of the label. Goes on where an earlier download stopped. Asking again meanwhile
    // joins the one that is under way.
    void Download(const std::string& label, Done done);
    // How many bytes of the label have come since GetDownloadSize was called for it.
    int64_t DownloadedBytes(const std::string& label) const;
    void ClearCache(const std::string& label);

    // --- for Assets ---

    // Whether the list has the file; its pack may still have to be downloaded.
    bool Has(std::string_view file) const;
    std::optional<std::string> Read(std::string_view file) const;
    // The files in a folder, or else those of a label.
    std::vector<std::string> FilesIn(std::string_view name) const;

private:
    struct Pack;
    struct List;
    struct Loading {
        int Missing = 1;
        std::string Error;
        std::vector<Done> Waiting;
    };

    void UseList(std::string text);
    void MixInOldPacks();
    void StoreList(const std::set<std::string>& files) const;
    std::vector<Pack*> PacksOf(std::string_view label) const;
    // Whether all of the label is here as the list wants it.
    bool IsWhole(const List& list, std::string_view label) const;
    std::string PathOf(const Pack& pack) const;
    bool IsPresent(const Pack& pack) const;
    int64_t PresentBytes(const std::string& label) const;
    void Arrived(const std::string& label, const std::string& error);
    void ForgetAssets(const Pack& pack) const;

    std::string _host;
    std::string _folder;
    std::unique_ptr<List> _list;  // null before there was any
    std::unique_ptr<List> _kept;  // the one on the device, while another is in use
    std::string _offered;         // the hash of the host's list, as far as it is known
    std::map<std::string, Loading, std::less<>> _loading;
    std::map<std::string, int64_t, std::less<>> _presentWhenAsked;
};

}  // namespace engine
