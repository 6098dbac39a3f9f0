/*
 * Loads image sets under a key and hands out shared pointers to them. An entry is made only after
 * a successful read, and a set lives on with whoever still holds it.
 */
#include "Data/ImageBox.h"

bool CImageBox::Load(std::string_view key, ImageFile kind, std::string_view file) {
    if (key.empty() || file.empty()) return false;
    // Nothing is read again. The names are compared exactly, so another letter case counts as
    // another file.
    if (auto loaded = m_entries.find(key); loaded != m_entries.end()) return loaded->second.file == file;

    std::optional<CImageData> images;
    if (kind == ImageFile::Grouped)
        images = load_imgdata(m_source, file);
    else if (kind == ImageFile::Interface)
        images = load_interface(m_source, file);
    else if (auto list = load_data(m_source, file))
        images = CImageData{{std::move(*list)}, {m_source.folder, file}};
    if (!images) return false;
    m_entries.emplace(key, Entry{std::string{file}, std::make_shared<CImageData>(std::move(*images))});
    return true;
}

std::shared_ptr<const CImageData> CImageBox::GetImage(std::string_view key) const {
    auto found = m_entries.find(key);
    return found == m_entries.end() ? nullptr : found->second.images;
}
