#pragma once
// Data that is read once: the game's rules, its texts, and the pictures that several features share. The
// loading thread fills it; no other code uses it before the login screen appears.

#include "Data/ImageBox.h"
#include "Data/SpriteSets.h"
#include "Data/Tables/GameData.h"
#include "Places/LoadingPlaces.h"
#include "Support/Settings.h"

class GameFiles {
public:
    GameFiles(const ImageSource& source, CImageBox& images, const Settings& settings, LoadingPlaces& loading);

    void LoadFirst(); // reads what is needed before the window opens

    GameData data;
    TextDeal messages8; // kept, so that texts can be looked up
    SpriteSets sprites;

    ImgProcess textures; // effects and the minimap use them by number
    ImgProcess particles;
    CImageData worldEntryScreen;

private:
    ImageSource m_source;
    CImageBox& m_images;
    std::vector<Hook> m_hooks;
};
