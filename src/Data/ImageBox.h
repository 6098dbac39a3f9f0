#pragma once
// Image sets that windows share. Each is read once and stays in memory.
//
//     if (!images.Load("Shop", ImageFile::Grouped, "data\\inter\\ShopUI.dat")) return false;
//     auto shop = images.GetImage("Shop"); // keep it, so that drawing needn't look it up
//
// Only one file can be loaded under each key.

#include "Data/Images.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

// Windows use these numbers. An image list becomes group 0.
enum class ImageFile { Grouped = 0, List = 1, TextureList = 2, Interface };

class CImageBox {
public:
    explicit CImageBox(const ImageSource& source) : m_source{source} {}

    // False when the key already belongs to another file, or when the file can't be read; the next call then
    // tries again.
    bool Load(std::string_view key, ImageFile kind, std::string_view file);
    std::shared_ptr<const CImageData> GetImage(std::string_view key) const; // null when it isn't loaded

private:
    struct Entry {
        std::string file;
        std::shared_ptr<const CImageData> images;
    };
    ImageSource m_source;
    std::map<std::string, Entry, std::less<>> m_entries;
};
