/*
 * Gives the other readers whole files, unmasked texts and one way to report a failure. Names go
 * through Resolve, which converts them to UTF-8 before the search; log and error report use the
 * converted name too.
 */
#include "Data/DataFolder.h"

#include "Data/NeededFiles.h"
#include "Support/TextCode.h"

DataFolder::DataFolder(std::filesystem::path root, std::uint8_t textMask, XLog& log, FileErrors& errors)
    : m_files{std::move(root)}, m_mask{textMask}, m_log{log}, m_errors{errors} {}

std::optional<Bytes> DataFolder::Read(std::string_view name) const {
    auto bytes = ReadWholeFile(Resolve(name));
    if (bytes && bytes->empty()) bytes.reset();
    return bytes;
}

bool DataFolder::Exists(std::string_view name) const {
    std::error_code error;
    // With an error code the call doesn't throw; a failed query counts as no file.
    return std::filesystem::is_regular_file(Resolve(name), error);
}

std::filesystem::path DataFolder::Resolve(std::string_view name) const {
    // Convert first: the second byte of a Chinese character can look like a backslash.
    return m_files.Resolve(ToUtf8(name));
}

bool DataFolder::FileLoadFail(std::string_view routine, int check, std::string_view name) const {
    return FileLoadFail(routine, check, name, LossOf(name));
}

bool DataFolder::FileLoadFail(std::string_view routine, int check, std::string_view name, Loss loss) const {
    m_log.Print("%s%d File Load Fail %s", routine, check, ToUtf8(name));
    m_errors.Report(ToUtf8(name), loss);
    return false;
}

std::string DataFolder::Unmask(std::string text) const {
    // XOR with the same byte twice restores the text, so this works in both directions.
    for (char& c : text) c = static_cast<char>(c ^ m_mask);
    return text;
}

std::string DataFolder::MaskedText(ByteReader& in, std::size_t width) const {
    // Takes the full width, so the reader stands at the next field however short the text is. The
    // end is searched after unmasking, because in the file a zero looks like the mask byte.
    // Without a zero the whole field is the text.
    auto field = in.bytes(width);
    auto text = Unmask({reinterpret_cast<const char*>(field.data()), field.size()});
    return text.substr(0, text.find('\0'));
}
