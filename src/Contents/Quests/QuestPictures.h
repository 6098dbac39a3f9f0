#pragma once
// The pictures of stories. They are large and seldom needed, so only those on the screen are held.

#include "Data/Images.h"

class QuestPictures {
public:
    explicit QuestPictures(const ImageSource& files) : m_files{files} {}

    // An empty picture when there is none of that number.
    ImgRecord Scene(int number) const;    // 512 x 384
    ImgRecord Prologue(int number) const; // 600 x 450
    ImgRecord Figure(int number) const;
    ImgRecord Frame() const; // for what is said

private:
    ImgRecord ReadJpeg(const std::string& name, Size size) const;

    const ImageSource m_files;
};
