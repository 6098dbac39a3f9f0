#pragma once
// The launcher puts changed files into the folder "download". Before the client reads any data, it moves them
// to their folders. The last letter of a name stands for the folder: "item.date" becomes data/ext/item.dat.
//
// Data files are replaced without a check. A program, a library, a desktop's starter or another file that is
// obeyed because of its name is only installed or replaced when a file "NAME.sig" beside the new one has a
// valid signature for the public key in Client.ini. Client.ini itself can't be patched.

#include "Framework/Logs.h"

#include <filesystem>
#include <functional>
#include <string>

class PatchOffice {
public:
    const std::filesystem::path& gameFolder;
    const std::string& publicKey; // Ed25519, in hexadecimal digits; when it is empty no program is replaced
    Logs& logs;                   // the patch log is only created when there is a patch
    std::function<void(const std::string& caption, const std::string& text)> showError;

    void ApplyPatches() {
        MoveDownloadedFiles();
        UnpackDownloadedArchives();
    }
    void MoveDownloadedFiles();
    void UnpackDownloadedArchives(); // and moves the files in them

private:
    std::string Apply(const std::filesystem::path& source, const std::string& destination,
                      const std::filesystem::path& target) const;
};

// The tables from the converter (autopatch/NAME.datd) are installed in the same way at the next start.
void DeleteAutopatchFiles(const std::filesystem::path& gameFolder);
void CopyAutopatchToDownload(const std::filesystem::path& gameFolder, XLog& log);
