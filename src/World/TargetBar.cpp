#include "World/TargetBar.h"

#include "Graphic/Quads.h"
#include "World/World.h"

TargetBar::TargetBar(World& world, const ImgProcess& textures, CFontMng& fonts, Places& places)
    : m_world{world}, m_textures{textures}, m_fonts{fonts},
      m_hook{places.character.Add(CharacterPlace::Name, [this](const RenderTarget& view,
                                                               const DrawObject& who) { Draw(view, who); })} {
}

void TargetBar::Draw(const RenderTarget& view, const DrawObject& who) const {
    constexpr int Ground = 61, Filled = 62; // numbers of textures
    constexpr int Height = 5, OverHead = 26, Narrowest = 40;
    const auto& gauge = m_world.gauge;
    const char_type& target = *who.character;
    if (!gauge.known || gauge.id != target.id() || gauge.max_hit == 0 || gauge.hit == 0) return;
    const int width = std::max(TextPainter{m_fonts, view}.Width(target.identity.label) + 4, Narrowest);
    const Point at = target.screen() + Point{-width / 2, target.box.top - OverHead};
    draw_texture_quad(view, Box::at(at, {width, Height}), m_textures.Getdata(Ground));
    const float part = std::min(static_cast<float>(gauge.hit) / static_cast<float>(gauge.max_hit), 1.f);
    draw_texture_quad(view, Box::at(at, {width, Height - 1}, part), m_textures.Getdata(Filled));
}
