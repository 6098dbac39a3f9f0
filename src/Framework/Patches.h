#pragma once
// The launcher leaves changed files in the folder "download". Before the client reads any data, it moves them
// to their places: the last letter of a name tells the folder, so "item.date" becomes data/ext/item.dat.
//
// Data are applied as they come. A program or a library is only replaced when the file "NAME.sig" beside it
// holds a signature that fits the public key of Client.ini, and that file itself never comes from outside.

#include "Framework/Logs.h"

#include <filesystem>
#include <functional>
#include <string>

class PatchOffice {
public:
    const std::filesystem::path& gameFolder;
    const std::string& publicKey; // Ed25519, in hexadecimal digits; without one no program is replaced
    Logs& logs;                   // the patch log is opened by the first patch
    std::function<void(const std::string& caption, const std::string& text)> showError;

    void ApplyPatches() {
        MoveDownloadedFiles();
        UnpackDownloadedArchives();
    }
    void MoveDownloadedFiles();
    void UnpackDownloadedArchives(); // and moves what was in them

private:
    std::string Apply(const std::filesystem::path& source, const std::string& destination) const;
};

// The converter's tables (autopatch/NAME.datd) go the same way with the next start.
void DeleteAutopatchFiles(const std::filesystem::path& gameFolder);
void CopyAutopatchToDownload(const std::filesystem::path& gameFolder, XLog& log);
