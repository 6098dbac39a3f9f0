/*
 * Loads the pictures of stories from numbered files and returns an empty record when there is
 * none. Nothing is kept here, so the caller must hold on to the record for as long as the picture
 * is visible.
 */
#include "Quests/QuestPictures.h"

#include "Graphic/Jpeg.h"
#include "Support/Format.h"

ImgRecord QuestPictures::Scene(int number) const {
    return number > 0 ? ReadJpeg(Sprintf("data\\quest\\q1_%03d.dat", number), {512, 384}) : ImgRecord{};
}

// If a picture is missing, the screen doesn't stay black.
ImgRecord QuestPictures::Prologue(int number) const {
    constexpr Size size{600, 450};
    const auto picture = ReadJpeg(Sprintf("data\\quest\\p1_%03d.dat", number), size);
    return picture.empty() ? ReadJpeg("data\\quest\\q1_001.dat", size) : picture;
}

ImgRecord QuestPictures::Figure(int number) const {
    if (number <= 0) return {};
    // The number is filled up to five digits: 7 becomes q3_00007.dat.
    return load_pic_file(m_files, Sprintf("data\\quest\\q3_%05d.dat", number)).value_or(ImgRecord{});
}

ImgRecord QuestPictures::Frame() const {
    return load_pic_file(m_files, "data\\quest\\qframe.dat").value_or(ImgRecord{});
}

ImgRecord QuestPictures::ReadJpeg(const std::string& name, Size size) const {
    const auto jpeg = m_files.folder.Read(name);
    // The buffer has the size that the caller names, not one read from the file. The returned
    // record shares its ownership.
    auto pixels = std::make_shared<PixelBuffer>(size, m_files.depth);
    if (!jpeg || !ReadJpegImage(*jpeg, *pixels)) return {};
    return {.size = size, .kind = ImageKind::Block, .pixels = pixels};
}
