#pragma once
// A bar over the head of the character whom the hero attacks. It shows how much health is left.

#include "Data/Images.h"
#include "Graphic/Text.h"
#include "Places/Places.h"
#include "World/DrawObjects.h"

class TargetBar {
public:
    TargetBar(World& world, const ImgProcess& textures, CFontMng& fonts, Places& places);

private:
    void Draw(const RenderTarget& view, const DrawObject& who) const;

    World& m_world;
    const ImgProcess& m_textures;
    CFontMng& m_fonts;
    Hook m_hook;
};
