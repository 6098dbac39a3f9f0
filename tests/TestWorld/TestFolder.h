#pragma once
// A data folder for one test, which also records the client's messages about it.
//
//     TestFolder test;
//     test.Write("data\\ext\\misc_05.dat", ByteWriter{}.u32(1));
//     EXPECT_FALSE(table.LoadFile(test.folder, "data\\ext\\misc_05.dat"));
//     EXPECT_EQ(test.errors.files.size(), 1);

#include "Data/DataFolder.h"
#include "Support/ByteWriter.h"
#include "Support/TemporaryFile.h"

#include <fstream>
#include <string>
#include <vector>

struct RecordedLog : XLog {
    std::vector<std::string> lines;

    bool WriteLevel(int, std::string_view line) override {
        lines.emplace_back(line);
        return true;
    }
    bool WriteOnceLevel(int level, int, std::string_view line) override { return WriteLevel(level, line); }
};

struct RecordedErrors : FileErrors {
    std::vector<std::string> files, bearable;

    void Report(std::string_view file, Loss loss) override {
        (loss == Loss::Fatal ? files : bearable).emplace_back(file);
    }
};

// Replaces the end of the client: no box is shown, and nothing closes.
struct RecordedExit {
    RecordedLog log;
    bool closed = false;
    ClientExit exit{
        log,
        {.stopLoading = [] {}, .closeWindow = [this] { closed = true; }, .quit = [this] { closed = true; }}};
};

struct TestFolder {
    static constexpr std::uint8_t TextMask = 0x5A;

    TemporaryFolder place;
    RecordedLog log;
    RecordedErrors errors;
    DataFolder folder{place.path(), TextMask, log, errors};

    // Deletes an existing file first, because overwriting it would wait for the disk.
    void Write(std::string_view name, const ByteWriter& content) const {
        auto path = folder.Resolve(name);
        std::filesystem::create_directories(path.parent_path());
        std::filesystem::remove(path);
        std::ofstream{path, std::ios::binary}.write(reinterpret_cast<const char*>(content.data().data()),
                                                    static_cast<std::streamsize>(content.size()));
    }
};
