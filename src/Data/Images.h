#pragma once
// Pictures as windows, buttons, items and effects hold them, and the files that they come from.
//
//     auto set = load_imgdata({folder, depth}, "data\\ext\\btn_game.dat");
//     if (!set) return false;                              // which has been reported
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

// The numbers are those of the files. Pictures of any other kind hold nothing.
enum class ImageKind : std::uint8_t {
    Block = 0,        // pixels of the screen's depth; those of the colour key are holes
    Shadow = 1,       // a sprite whose marked runs are shadows
    Argb = 2,         // pixels with alpha in the highest byte, 32 bits on every screen
    Texture = 3,      // the same, but only quads show it
    Blended = 5,      // a sprite whose marked runs are blended
    BlendedPlaced = 6 // the same, with its place in the sprite as well
};

// One picture. Copies share the pixels, which nobody changes and which live as long as the last copy.
struct ImgRecord {
    int number = 0; // of a type icon: its type code
    int attribute = 0;
    Size size = {};
    Point offset = {}; // where it belongs on the screen or in its window
    ImageKind kind = ImageKind::Block;
    std::shared_ptr<const PixelBuffer> pixels = {}; // Block, Argb and Texture, as large as the record says
    std::shared_ptr<const Sprite> sprite = {};      // the other kinds

    bool empty() const { return !pixels && !sprite; } // draws nothing
};

// Where pictures came from. Whoever wants one that isn't there is told of once, in the log.
struct ImageOrigin {
    std::string name;
    XLog* log = nullptr;

    ImageOrigin() = default;
    ImageOrigin(const DataFolder& folder, std::string_view itsName) : name{itsName}, log{&folder.log()} {}
    void LogWrongNumber(std::string_view what, int number, int count) const;
};

// A list of pictures (the whole of an image list file, or one group of a grouped file).
class ImgProcess {
public:
    ImgProcess() = default;
    ImgProcess(std::vector<ImgRecord> records, ImageOrigin file)
        : m_records{std::move(records)}, m_file{std::move(file)} {}

    int count() const { return static_cast<int>(m_records.size()); }
    const ImgRecord& Getdata(int index) const; // an empty picture when there is none of that number

private:
    std::vector<ImgRecord> m_records;
    ImageOrigin m_file;
};

// Groups of pictures: the whole of a grouped file.
class CImageData {
public:
    CImageData() = default;
    CImageData(std::vector<ImgProcess> groups, ImageOrigin file)
        : m_groups{std::move(groups)}, m_file{std::move(file)} {}

    int count() const { return static_cast<int>(m_groups.size()); }
    const ImgProcess& Getimgdata(int group) const; // an empty one, as above
    const ImgRecord& GetImgRecord(int group, int index) const { return Getimgdata(group).Getdata(index); }

private:
    std::vector<ImgProcess> m_groups;
    ImageOrigin m_file;
};

// Where pictures come from and the screen that they are made for.
struct ImageSource {
    const DataFolder& folder;
    PixelDepth depth;
};

// Each has reported what it couldn't read.
std::optional<ImgProcess> load_data(const ImageSource& source, std::string_view name);    // an image list
std::optional<CImageData> load_imgdata(const ImageSource& source, std::string_view name); // a grouped file
// The classic interface's pictures: a grouped file of the oldest layout. A missing one is only logged.
std::optional<CImageData> load_interface(const ImageSource& source, std::string_view name);
// A screen before the game: a background, then what stands on it. What can't be read is only logged.
std::optional<CImageData> load_scene(const ImageSource& source, std::string_view name);
// A quest's picture. Silent.
std::optional<ImgRecord> load_pic_file(const ImageSource& source, std::string_view name);
