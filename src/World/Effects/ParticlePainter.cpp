/*
 * Draws what the particle pools hold at the moment, without changing them. DrawParticles and
 * DrawDamageTexts walk their lists in order, skip entries whose start time lies ahead and turn
 * zone positions into view positions by subtracting the camera. Sparks and circling particles are
 * stored relative to their owner instead, so they are placed from its foot and left out when the
 * owner can't be found.
 */
#include "World/Effects/ParticlePainter.h"

#include "World/World.h"

namespace {

namespace Textures {
// Values count on from the one before, so DarkGlow is 4, Miss 13 and Spark 14. Spark begins a run
// of three pictures, 14 to 16, right before LargeDigits.
enum : int {
    WarmGlow = 3,
    DarkGlow,
    Sparkle = 12,
    Miss,
    Spark,
    LargeDigits = 17,
    Digits = 28,
    FirstState = 89,
    SeventhState = 124
};
}

} // namespace

void ParticlePainter::DrawParticles(const RenderTarget& view) const {
    for (const Particle& particle : m_world.effects.particles.all())
        if (m_world.now() >= particle.starts) DrawParticle(view, particle);
}

void ParticlePainter::DrawParticle(const RenderTarget& view, const Particle& particle) const {
    // Brightness is carried in the colour: alpha 128 gives white at about half strength, and
    // `tinted` reads that back from the red channel to dim other colours equally.
    const Colour light = Dimmed(White, static_cast<float>(std::clamp(particle.alpha, 0, 255)) / 255);
    const auto tinted = [&](std::uint32_t colour) {
        return Dimmed(Argb(colour), static_cast<float>(light.red) / 255);
    };
    const auto shine = [&](PointF middle, float size, int texture, Colour colour) {
        Shine(view, middle, size, m_textures.Getdata(texture), colour);
    };
    const PointF middle = particle.at - Exact(m_world.view.camera);
    switch (particle.use) {
    case Particle::Sparkle:
        if (particle.kind == WhiteSparkles)
            shine(middle + PointF{0, 10}, 40, Textures::Sparkle, light);
        else
            shine(middle, 32, Textures::Sparkle,
                  tinted(particle.kind == RedSparkles ? 0xFFFF0000 : 0xFF0000FF));
        return shine(middle, 32, Textures::Sparkle, light);
    case Particle::Spark:
        // The empty camera gives the foot's place in the view, so no camera is subtracted here.
        // Each picture stays for four steps: life 0 to 3 shows 14, 4 to 7 shows 15, 8 to 11 shows
        // 16, then 14 again.
        if (const auto* owner = m_world.characters.find_char_index(particle.owner))
            m_pictures.Draw(view, Box::around(FootOf(*owner, {}) + particle.at, 16, 20),
                            m_textures.Getdata(Textures::Spark + particle.life / 4 % 3),
                            {.colour = light, .blend = Blend::Glow});
        return;
    case Particle::State:
        // Kind 1 gives picture 89 and kind 6 gives 94, but kind 7 lies apart at 124.
        return shine(middle, 32,
                     particle.kind == 7 ? Textures::SeventhState : Textures::FirstState - 1 + particle.kind,
                     light);
    case Particle::Glow:
        if (particle.kind >= 82) return shine(middle, 32, Textures::DarkGlow, tinted(0xFF320046));
        shine(middle, 32, Textures::WarmGlow, tinted(0xFFFF6666));
        return shine(middle, 32 * 0.8f, Textures::WarmGlow, tinted(0xFFFFE0E0));
    default:
        return DrawSpiral(view, particle);
    }
}

// Draws the particle with two more behind it, which are greener. Behind the character's back they are darker.
void ParticlePainter::DrawSpiral(const RenderTarget& view, const Particle& particle) const {
    constexpr Colour tints[] = {White, Argb(0xFFA0FFA0), Argb(0xFF50C050)};
    constexpr int brightEnough[] = {0, 23, 39}; // leave out those that are too dark to be seen
    const auto* owner = m_world.characters.find_char_index(particle.owner);
    if (!owner) return;
    const PointF foot = FootOf(*owner, {});
    for (int i = 0; i < 3; ++i) {
        const PointF at = particle.OnSpiral(i);
        const int alpha =
            std::max(particle.alpha - (static_cast<int>(particle.angle) % 360 >= 180 ? 32 : 0), 8);
        // The limit is compared with the particle's own alpha, before the darkening. With alpha 30
        // at angle 200 the first two are drawn and the third isn't, both at alpha 8, as 30 - 32
        // falls below the minimum.
        if (particle.alpha > brightEnough[i])
            Shine(view, foot + at, particle.size, m_particles.Getdata(particle.kind),
                  Dimmed(tints[i], static_cast<float>(alpha) / 255));
    }
}

void ParticlePainter::Shine(const RenderTarget& view, PointF middle, float size, const ImgRecord& picture,
                            Colour colour) const {
    m_pictures.Draw(view, Box::around(middle, size, size), picture, {.colour = colour, .blend = Blend::Glow});
}

void ParticlePainter::DrawDamageTexts(const RenderTarget& view) const {
    struct Look {
        int kind;
        Colour colour;
        int digits;
        std::string_view before;
    };
    // The last row must stay last: a kind that isn't found leads to the end, and one step back
    // from there is the fallback.
    constexpr Look looks[] = {
        {DamageText::Plain, White, Textures::LargeDigits, ""},
        {DamageText::Red, Argb(0xFFFF4020), Textures::LargeDigits, ""},
        {2, Argb(0xFFFF8000), Textures::Digits, ":"},
        {3, Argb(0xFFFFC040), Textures::Digits, "::"},
        {4, Argb(0xFFFFC040), Textures::Digits, ":::"},
        {5, Argb(0xFFFFC040), Textures::Digits, "::::"},
        {DamageText::Indirect, Argb(0xFFFF80E1), Textures::Digits, ""},
        {DamageText::Poison, Argb(0xFF40FF40), Textures::Digits, ""},
        {DamageText::Sum, White, Textures::LargeDigits, ""},
        {DamageText::Falling, Argb(0xFFFFAEC9), Textures::LargeDigits, ""},
        {DamageText::Drifting, Argb(0xFF0000FF), Textures::LargeDigits, ":"},
        {-1, Argb(0xFFFFC040), Textures::Digits, ":::::"}, // any other kind
    };
    for (const DamageText& text : m_world.effects.particles.texts()) {
        if (m_world.now() < text.starts) continue;
        const float opacity = static_cast<float>(text.alpha) / 255;
        const PointF middle = text.at - Exact(m_world.view.camera);
        const auto draw = [&](const Box& box, int texture, Colour colour) {
            draw_texture_quad(view, box, m_textures.Getdata(texture),
                              {.colour = WithAlpha(colour, opacity), .filter = Filter::Linear});
        };
        if (text.kind == DamageText::Missed) {
            draw(Box::around(middle, m_textures.Getdata(Textures::Miss).size, 0.5f), Textures::Miss, White);
            continue;
        }
        const auto* look = std::ranges::find(looks, text.kind, &Look::kind);
        if (look == std::end(looks)) --look;
        // A colon comes right after 9 in the character set, so it picks the picture after the ten
        // digits. Kind 3 with value 25 becomes "::25" and draws pictures 38, 38, 30 and 33.
        const auto signs = std::string{look->before} + std::to_string(text.value);
        const float size = text.scale * (text.kind == DamageText::Sum ? 1.8f : 1);
        // Signs stand closer together than they are wide, so they overlap. At size 10, three signs
        // begin 10.5 pixels left of the middle and follow 7 pixels apart.
        const float step = size * 0.7f;
        float x = middle.x - step * static_cast<float>(signs.size()) / 2;
        for (const char sign : signs) {
            draw({x, middle.y - size, size, size * 1.4f}, look->digits + sign - '0', look->colour);
            x += step;
        }
    }
}
