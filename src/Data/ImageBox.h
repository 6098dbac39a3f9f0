#pragma once
// The image sets that windows share. Each is read once and stays.
//
//     if (!images.Load("Shop", ImageFile::Grouped, "data\\inter\\ShopUI.dat")) return false;
//     auto shop = images.GetImage("Shop"); // hold it; drawing looks nothing up
//
// A key belongs to the first file that was read under it.

#include "Data/Images.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

// The numbers by which windows name them. A list becomes group 0.
enum class ImageFile { Grouped = 0, List = 1, TextureList = 2, Interface };

class CImageBox {
public:
    explicit CImageBox(const ImageSource& source) : m_source{source} {}

    // False when the file can't be read, in which case the next call tries again, and when the key already
    // has another file.
    bool Load(std::string_view key, ImageFile kind, std::string_view file);
    std::shared_ptr<const CImageData> GetImage(std::string_view key) const; // nothing when not loaded

private:
    struct Entry {
        std::string file;
        std::shared_ptr<const CImageData> images;
    };
    ImageSource m_source;
    std::map<std::string, Entry, std::less<>> m_entries;
};
