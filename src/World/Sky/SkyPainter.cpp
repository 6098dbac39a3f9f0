/*
 * Draws the weather that Sky keeps, and also moves and resets Sky at the places where it is
 * attached. DrawZoneTint colours the zone and adds the players' lights, DrawWeather lays fog and
 * clouds over the view and leaves rain, snow and the flash to DrawFalling, and DrawPetals has a
 * place of its own. Tint, fog and clouds all go through DrawLayer, which keeps a repeated texture
 * in step with the camera. Layers and lights share m_pictures, which DrawPetals tidies.
 */
#include "World/Sky/SkyPainter.h"

#include <cmath>

namespace {

namespace Textures {
enum : int {
    Flash = 6,
    Tint,
    Light,
    Fog,
    Drop,
    ShiningDrop,
    Petals = 40, // three pictures of a petal that turns
    Flake = 43,
    OtherPetals
};
}

// The tint of a zone, by the kind of its weather.
Colour TintOf(int kind) {
    // Kinds without a case, such as 8 and 10, get Argb(0), which DrawZoneTint takes as no tint.
    switch (kind) {
    case 1:
        return Argb(0x40555555);
    case 2:
        return Argb(0x80404040);
    case 3:
        return Argb(0x802020A0);
    case 4:
        return Argb(0x80A02020);
    case 5:
        return Argb(0x40808000);
    case 6:
        return Argb(0x60808080);
    case 7:
        return Argb(0x40202020);
    case 9:
        return Argb(0x80303030);
    case 99:
        return Argb(0xC47F7F7F);
    default:
        return Argb(0);
    }
}

// Alpha comes first, then the light. Both are limited to 0 to 255, so callers can pass results
// that overshoot.
Colour Grey(int alpha, int light) {
    const auto value = static_cast<std::uint8_t>(std::clamp(light, 0, 255));
    return {value, value, value, static_cast<std::uint8_t>(std::clamp(alpha, 0, 255))};
}

} // namespace

SkyPainter::SkyPainter(World& world, Sky& sky, const ImgProcess& textures, Places& places)
    : m_world{world}, m_sky{sky}, m_textures{textures}, m_places{places, *this} {
    m_places.Attach({
        {MovePlace::Portals, [](SkyPainter& self) { self.m_sky.Move(); }},
        {ResetPlace::Notices,
         [](SkyPainter& self) {
             self.m_sky.Reset();
             self.m_pictures = {};
         }},
        {ScenePlace::Effects, &SkyPainter::DrawZoneTint},
        {ScenePlace::EffectsOverHero, &SkyPainter::DrawWeather},
        {ScenePlace::FallingParticles, &SkyPainter::DrawPetals},
    });
}

void SkyPainter::DrawLayer(const RenderTarget& view, int texture, const QuadStyle& style, Point drift) {
    const Size size{GameView.width(), GameView.height()};
    const Point place = m_world.view.camera + drift;
    // The second remainder makes negative places work: with a side of 800, -100 gives 700 and so
    // -700, while 900 gives -100. The start is never right of or below the view's corner, and a
    // single copy would leave a gap at the far side.
    const auto wrapped = [](int at, int side) { return -((at % side + side) % side); };
    m_pictures.Draw(view, Box::at({wrapped(place.x, size.width), wrapped(place.y, size.height)}, size, 2, 2),
                    m_textures.Getdata(texture), style);
}

void SkyPainter::DrawZoneTint(const RenderTarget& view) {
    constexpr int blue = 3, green = 7; // phases of a boss
    const int kind = m_world.zones.current()->info().weather;
    // Open, snowy and foggy zones have numbers up to 0, so they get neither tint nor lights.
    if (kind <= 0 || kind == ZoneWeather::RainOnly) return;
    // In a boss's zone the boss changes the light.
    const auto boss = m_world.ask.boss();
    // Phases other than these two keep the zone's usual tint.
    const int phase = boss && kind == ZoneWeather::BossLight ? boss->phase : 0;
    const Colour tint = phase == blue ? Argb(0x40000055) : phase == green ? Argb(0x40005500) : TintOf(kind);
    // A kind without a tint still gets the lights below.
    if (kind != ZoneWeather::LightsOnly && tint != Argb(0))
        DrawLayer(view, Textures::Tint, {.colour = tint, .blend = Blend::Glow});
    DrawLights(view, kind == ZoneWeather::Dark);
}

// Only players have a light. In a crowd each is weaker; a player with eight neighbours has none.
void SkyPainter::DrawLights(const RenderTarget& view, bool large) {
    constexpr int full = 255, perNeighbour = 16;
    constexpr Size reach{160, 96};
    const Size size = large ? Size{422, 256} : Size{320, 192};
    // Wider than the view by half a light on each side, so that players just outside still shine
    // into it.
    const Rect lit{-size.width / 2, -size.height / 2, GameView.right + size.width / 2,
                   GameView.bottom + size.height / 2};
    struct Walker {
        Point at;
        bool hero;
    };
    // Collected first, since the strength of each light depends on all the others.
    std::vector<Walker> walkers;
    for (const char_type& character : m_world.characters.all())
        if (character.id() < GroundItemBit && character.placed() && lit.contains(character.screen()))
            walkers.push_back({character.screen(), m_world.characters.IsHero(character)});
    for (const Walker& walker : walkers) {
        // Others start at 127 and lose 16 for each neighbour: seven leave 15, eight leave -1 and
        // nothing is drawn. The hero's light stays at 255 in any crowd.
        int light = walker.hero ? full : full / 2;
        for (const Walker& other : walkers) {
            if (walker.hero || light <= 0) break;
            const Point way = other.at - walker.at;
            if (&other != &walker && std::abs(way.x) < reach.width && std::abs(way.y) < reach.height)
                light -= perNeighbour;
        }
        if (light > 0)
            m_pictures.Draw(view, Box::at(walker.at - Point{size.width / 2, size.height / 2}, size),
                            m_textures.Getdata(Textures::Light),
                            {.colour = Grey(255, light), .blend = Blend::Glow});
    }
}

void SkyPainter::DrawFog(const RenderTarget& view, int alpha, float pace) {
    // The remainder keeps the number small enough for a float to hold it exactly. At a pace of
    // 0.04, one second moves the fog by 40 pixels across and 13 down the texture.
    const auto drift = static_cast<int>(static_cast<float>(m_world.now() % 10'000'000) * pace);
    DrawLayer(view, Textures::Fog, {.colour = Grey(alpha, 200)}, {drift, drift / 3});
}

void SkyPainter::DrawWeather(const RenderTarget& view) {
    if (m_sky.foggy()) {
        // Two layers that drift in opposite directions, so the fog seems to change its shape.
        DrawFog(view, 128, 0.04f);
        DrawFog(view, 112, -0.02f);
    }
    if (m_sky.clouds() > 2) {
        // Darkens the view below the moving clouds. With clouds at their full 112, this layer has
        // an alpha of 74 and the clouds 56.
        view.Paint([colour = Grey(m_sky.clouds() * 2 / 3, 24)](const RenderTarget& part) {
            draw_solid_quad(part, {0, 0, 800, 480}, colour);
        });
        DrawLayer(view, Textures::Fog, {.colour = Grey(m_sky.clouds() / 2, 127)},
                  {static_cast<int>(m_world.now() / 50 % 800), 0});
    }

    const auto falls = [](const auto& all) { return std::ranges::any_of(all, &Sky::Falling::falls); };
    if (falls(m_sky.drops()) || falls(m_sky.flakes()) || m_sky.flash())
        view.Paint([this](const RenderTarget& part) { DrawFalling(part); });
}

void SkyPainter::DrawFalling(const RenderTarget& view) const {
    // The top of a drop lies about 16 pixels to the right of its foot for a height of 90, the same
    // slope as Wind, so drops point along their path.
    constexpr float height = 90, usualWidth = 3, usualLean = -height * Sky::Wind.x / Sky::Wind.y;
    const bool shines = m_sky.dropsShine();
    for (const auto& drop : m_sky.drops()) {
        if (!drop.falls) continue;
        const float x = drop.at.x, y = drop.at.y, up = height * drop.near, lean = usualLean * drop.near;
        // The target can be a part of the view; drops wholly above or below it are left out. y is
        // the foot of the drop.
        if (y < static_cast<float>(view.clip().top) || y - up > static_cast<float>(view.clip().bottom))
            continue;
        // Far drops would get too thin: at 0.4 the width would be 1.2.
        const float width = std::max(usualWidth * drop.near, 1.5f);
        const Colour colour = Grey(static_cast<int>((shines ? 255 : 200) * drop.near), 255);
        draw_texture_vertices(view,
                              {QuadVertex{{x, y}, colour, {0, 1}},
                               QuadVertex{{x + lean, y - up}, colour, {0, 0}},
                               QuadVertex{{x + width, y}, colour, {1, 1}},
                               QuadVertex{{x + lean + width, y - up}, colour, {1, 0}}},
                              m_textures.Getdata(shines ? Textures::ShiningDrop : Textures::Drop),
                              Blend::Alpha, Filter::Linear);
    }
    for (const auto& flake : m_sky.flakes()) {
        const float side = 16 * flake.near;
        if (flake.falls)
            draw_texture_quad(
                view, {flake.at.x, flake.at.y, side, side}, m_textures.Getdata(Textures::Flake),
                {.colour = Grey(static_cast<int>(220 * flake.near), 255), .filter = Filter::Linear});
    }
    // Comes last, so that the flash also covers rain and snow.
    if (const auto flash = m_sky.flash())
        draw_texture_quad(view, {0, 0, 800, 480}, m_textures.Getdata(Textures::Flash),
                          {.colour = Grey(flash->alpha, 255), .blend = flash->blend});
}

void SkyPainter::DrawPetals(const RenderTarget& view) {
    constexpr Milliseconds pictures = 3, slowest = 280;
    const int first = m_sky.otherPetals() ? Textures::OtherPetals : Textures::Petals;
    const int strength = m_sky.petalStrength();
    if (strength > 0)
        for (const auto& petal : m_sky.petals()) {
            if (!petal.falls) continue;
            // Petals fade in and out with the strength: a petal at 0.5 has an alpha of 57 at
            // strength 8.
            const auto alpha = static_cast<int>(230 * petal.near * static_cast<float>(strength) / 16);
            const float side = 15 * petal.near;
            // Near petals turn faster, and each shows another picture.
            const auto interval = slowest - static_cast<Milliseconds>(200 * petal.near);
            // Adds one whole interval for each place in the list, which shifts the picture by one
            // from petal to petal. At 0.5 a picture lasts 180 ms; as `near` stays below 1, the
            // interval can't reach 0.
            const auto step = (m_world.now() + interval * (&petal - m_sky.petals().data())) / interval;
            draw_texture_quad_rotated(view, {petal.at.x, petal.at.y, side, side},
                                      m_textures.Getdata(first + static_cast<int>(step % pictures)),
                                      petal.angle, {.colour = Grey(alpha, 255), .filter = Filter::Linear});
        }
    // Outside the condition, because the other layers use m_pictures even when no petals fall.
    m_pictures.Tidy();
}
