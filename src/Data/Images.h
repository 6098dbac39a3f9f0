#pragma once
// The pictures of windows, buttons, items and effects, and the functions that read them.
//
//     auto set = load_imgdata({folder, depth}, "data\\ext\\btn_game.dat");
//     if (!set) return false;                              // the error has been reported
//     button.normal = set->GetImgRecord(4, 0);             // a copy shares the pixels
//
// An ImgRecord is the handle: look it up once, keep it, draw it in each frame.

#include "Data/DataFolder.h"
#include "Data/Sprite.h"
#include "Platform/Geometry.h"
#include "Platform/PixelBuffer.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The values are those in the files. Pictures of any other kind are empty.
enum class ImageKind : std::uint8_t {
    Block = 0,        // pixels of the screen's depth; those in the key colour are transparent
    Shadow = 1,       // a sprite whose marked runs are shadows
    Argb = 2,         // 32-bit pixels on every screen, with alpha in the highest byte
    Texture = 3,      // the same, but only quads show it
    Blended = 5,      // a sprite whose marked runs are blended
    BlendedPlaced = 6 // the same, and the sprite contains its own position
};

// One picture. Copies share the pixels, which never change and live as long as the last copy.
struct ImgRecord {
    int number = 0; // for the icon of a type of items: its type code
    int attribute = 0;
    Size size = {};
    Point offset = {}; // its position on the screen or in its window
    ImageKind kind = ImageKind::Block;
    std::shared_ptr<const PixelBuffer> pixels = {}; // Block, Argb and Texture, as large as the record says
    std::shared_ptr<const Sprite> sprite = {};      // the other kinds

    bool empty() const { return !pixels && !sprite; } // nothing is drawn
    friend bool operator==(const ImgRecord&, const ImgRecord&) = default;
};

// Where pictures were read from. The log names each missing picture once when it is used.
struct ImageOrigin {
    std::string name;
    XLog* log = nullptr;

    ImageOrigin() = default;
    ImageOrigin(const DataFolder& folder, std::string_view itsName) : name{itsName}, log{&folder.log()} {}
    void LogWrongNumber(std::string_view what, int number, int count) const;
};

// A list of pictures: a whole image list file, or one group of a grouped file.
class ImgProcess {
public:
    ImgProcess() = default;
    ImgProcess(std::vector<ImgRecord> records, ImageOrigin file)
        : m_records{std::move(records)}, m_file{std::move(file)} {}

    int count() const { return static_cast<int>(m_records.size()); }
    const ImgRecord& Getdata(int index) const; // an empty picture when the index is invalid

private:
    std::vector<ImgRecord> m_records;
    ImageOrigin m_file;
};

// Groups of pictures: a whole grouped file.
class CImageData {
public:
    CImageData() = default;
    CImageData(std::vector<ImgProcess> groups, ImageOrigin file)
        : m_groups{std::move(groups)}, m_file{std::move(file)} {}

    int count() const { return static_cast<int>(m_groups.size()); }
    const ImgProcess& Getimgdata(int group) const; // an empty group when the index is invalid
    const ImgRecord& GetImgRecord(int group, int index) const { return Getimgdata(group).Getdata(index); }

private:
    std::vector<ImgProcess> m_groups;
    ImageOrigin m_file;
};

// The folder of the pictures, and the screen for which they are prepared.
struct ImageSource {
    const DataFolder& folder;
    PixelDepth depth;
};

// These functions report what they can't read.
std::optional<ImgProcess> load_data(const ImageSource& source, std::string_view name);    // an image list
std::optional<CImageData> load_imgdata(const ImageSource& source, std::string_view name); // a grouped file
// The pictures of the classic interface, in an older format. A missing file is only logged.
std::optional<CImageData> load_interface(const ImageSource& source, std::string_view name);
// A screen before the game: the background, then the pictures on it.
std::optional<CImageData> load_scene(const ImageSource& source, std::string_view name);
// The picture of a quest. Errors aren't logged.
std::optional<ImgRecord> load_pic_file(const ImageSource& source, std::string_view name);
