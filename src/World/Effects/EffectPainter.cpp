#include "World/Effects/EffectPainter.h"

#include "Graphic/Sprites.h"
#include "Support/Format.h"
#include "World/Effects/EffectNumbers.h"
#include "World/World.h"

namespace {

namespace Textures {
enum : int {
    WarmGlow = 3,
    DarkGlow,
    Light = 8,
    Sparkle = 12,
    Miss,
    Spark,
    LargeDigits = 17,
    Digits = 28,
    FirstState = 89,
    SeventhState = 124
};
}

Colour Dimmed(Colour colour, float by) {
    const auto channel = [by](int value) {
        return static_cast<std::uint8_t>(std::clamp(static_cast<float>(value) * by, 0.f, 255.f));
    };
    return {channel(colour.red), channel(colour.green), channel(colour.blue)};
}
Colour WithAlpha(Colour colour, float opacity) {
    colour.alpha = static_cast<std::uint8_t>(std::clamp(opacity, 0.f, 1.f) * 255);
    return colour;
}

Colour LightOf(EffectGlow glow) {
    switch (glow) {
    case EffectGlow::Green:
        return Argb(0xFF208020);
    case EffectGlow::Blue:
        return Argb(0xFF202080);
    case EffectGlow::Red:
        return Argb(0xFF804040);
    case EffectGlow::Grey:
        return Argb(0xFF808080);
    case EffectGlow::Amber:
        return Argb(0xFF9C7040);
    case EffectGlow::Moss:
        return Argb(0xFF206420);
    case EffectGlow::Flame:
        return Argb(0xFF944040);
    default:
        return Argb(0xFF000000);
    }
}

Colour TintOf(const ActiveEffect& effect) {
    constexpr Colour Growing[] = {White, Argb(0xFFADFF2F), Argb(0xFFEE82EE)}; // each for five levels
    const auto stage = static_cast<std::size_t>(std::max(effect.level, 0)) / 5;
    if (effect.effect == EffectNumber::GrowingLight && stage < std::size(Growing)) return Growing[stage];
    if (effect.row->glow == EffectGlow::Dark) return Argb(0xFF0A0A0A);
    if (effect.row->glow != EffectGlow::Warm) return White;
    const auto less = [&](int from) {
        return static_cast<std::uint8_t>(std::clamp(from - 5 * effect.level, 0, 255));
    };
    return {255, less(160), less(128)};
}

Box Around(PointF middle, float width, float height) {
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}
constexpr float PoolWidth = 256, PoolHeight = 153.6f; // size of the light on the ground

float OpacityOf(const char_type& character) {
    return character.fade.running() ? static_cast<float>(character.fade.alpha) / 255 : 1;
}

} // namespace

EffectPainter::EffectPainter(World& world, const ImgProcess& textures, const ImgProcess& particles,
                             Places& places)
    : m_world{world}, m_textures{textures}, m_particles{particles}, m_places{places, *this} {
    m_places.Attach({
        {LoadingPlace::Effects,
         [](EffectPainter& self) { self.m_world.effects.create_effect(self.m_world.files); }},
        {ZonePlace::Effects, [](EffectPainter& self) { self.m_world.effects.ClearEffectInstances(true); }},
        {ResetPlace::Notices,
         [](EffectPainter& self) {
             self.m_world.effects.Clear();
             self.m_pictures = {};
         }},
        {CharacterPlace::Overlays, &EffectPainter::DrawUnder},
        {CharacterPlace::Attachments, &EffectPainter::DrawOver},
        {ScenePlace::Effects, &EffectPainter::DrawParticles},
        {ScenePlace::LastEffects, &EffectPainter::DrawDamageTexts},
        {DrawPlace::ScreenEffects, &EffectPainter::DrawInTheSky},
    });
}

PointF EffectPainter::OnScreen(PointF place) const {
    const Point camera = m_world.view.camera;
    return place - PointF{static_cast<float>(camera.x), static_cast<float>(camera.y)};
}

void EffectPainter::DrawUnder(const RenderTarget& view, const DrawObject& who) {
    const char_type& character = *who.character;
    const PointF foot = FootOf(character, {});
    for (const Overlay& overlay : m_world.effects.overlays())
        if (overlay.owner == character.id())
            DrawOverlay(view, overlay,
                        foot - PointF{0, character.animation.action == Action::Dashing ? 40.f : 0},
                        OpacityOf(character));
    for (std::size_t place = 0; place < character.effects.eff_pos.size(); ++place)
        if (const auto* effect = m_world.effects.Of(character, place))
            if (effect->row->kind == EffectKind::Under)
                DrawStanding(view, *effect, foot, OpacityOf(character));
}

void EffectPainter::DrawOver(const RenderTarget& view, const DrawObject& who) {
    const char_type& character = *who.character;
    const PointF foot = FootOf(character, {});
    for (std::size_t place = 0; place < character.effects.eff_pos.size(); ++place) {
        const auto held = character.effects.eff_pos[place];
        if (held >= 1 && held <= 8) DrawSmall(view, who, static_cast<int>(held));
        const auto* effect = m_world.effects.Of(character, place);
        if (!effect) continue;
        switch (effect->row->kind) {
        case EffectKind::Attached:
            DrawAttached(view, *effect, foot);
            break;
        case EffectKind::Flying:
            DrawFlying(view, *effect, foot);
            break;
        case EffectKind::Over:
            DrawStanding(view, *effect, foot - PointF{0, IsAloft(character) ? 36.f : 0},
                         OpacityOf(character));
            break;
        case EffectKind::Under:
        case EffectKind::OnScreen:
            break;
        }
    }
}

const ImgRecord* EffectPainter::FrameOf(const ActiveEffect& effect) const {
    const auto* look = m_world.effects.files.Find(effect.picture);
    const bool still = effect.row->kind == EffectKind::Flying && effect.effect != EffectNumber::Swarm;
    const int frame = still ? std::min(effect.frame, 0) : effect.frame;
    const bool waits = m_world.now() < effect.stepped;
    if (!look || waits || frame < 0 || frame >= std::ssize(look->frames)) return nullptr;
    return &look->frames[static_cast<std::size_t>(frame)];
}

void EffectPainter::DrawFrame(const RenderTarget& view, const ActiveEffect& effect, PointF middle,
                              Colour colour) {
    if (const auto* frame = FrameOf(effect))
        m_pictures.Draw(view, Around(middle, effect.width, effect.height), *frame,
                        {.colour = view.quads() ? colour : White});
}

void EffectPainter::DrawLight(const RenderTarget& view, const Box& box, Colour colour) {
    if (view.quads())
        m_pictures.Draw(view, box, m_textures.Getdata(Textures::Light),
                        {.colour = colour, .blend = Blend::Glow});
}

void EffectPainter::DrawAttached(const RenderTarget& view, const ActiveEffect& effect, PointF foot) {
    if (!FrameOf(effect)) return;
    const PointF middle = foot + effect.at;
    const Colour colour = WithAlpha(effect.tint, effect.opacity());
    DrawFrame(view, effect, middle, colour);
    const auto glow = effect.row->glow;
    if (glow == EffectGlow::None || !view.quads()) return;
    const bool onGround = glow < EffectGlow::Amber;
    const PointF lower = middle + PointF{0, effect.at.y / 5 - effect.at.y};
    DrawLight(view,
              onGround ? Around(foot, PoolWidth, PoolHeight) : Around(lower, effect.width, effect.height),
              Dimmed(LightOf(glow), CurveAt(effect.curve, effect.frame, effect.frames)));
    DrawFrame(view, effect, middle, colour);
}

void EffectPainter::DrawFlying(const RenderTarget& view, const ActiveEffect& effect, PointF target) {
    constexpr float Height = 40; // above the ground
    const auto* frame = FrameOf(effect);
    if (!frame || !frame->pixels || frame->kind == ImageKind::Block) return;
    const PointF middle = OnScreen(effect.at) - PointF{0, Height};
    if (effect.row->glow != EffectGlow::None)
        DrawLight(view, Around(target, PoolWidth, PoolHeight), LightOf(effect.row->glow));
    const Box box = Around(middle, effect.width, effect.height);
    const QuadStyle style{.colour = WithAlpha(White, static_cast<float>(effect.alpha) / 255),
                          .filter = Filter::Linear};
    view.Paint([frame, box, style, turned = effect.turned](const RenderTarget& part) {
        draw_texture_quad_rotated(part, box, *frame, turned, style);
    });
}

void EffectPainter::DrawStanding(const RenderTarget& view, const ActiveEffect& effect, PointF foot,
                                 float opacity) {
    if (EffectNumber::IsToggled(effect.effect) && !effect.toggled) return;
    if (EffectNumber::NeedsQuads(effect.effect) && !view.quads()) return;
    DrawFrame(view, effect, foot + effect.at,
              WithAlpha(TintOf(effect), static_cast<float>(effect.alpha) / 255 * opacity));
}

void EffectPainter::DrawInTheSky(const RenderTarget& screen) {
    const RenderTarget view = screen.Clipped(GameView);
    for (const ActiveEffect& effect : m_world.effects.all()) {
        if (effect.effect == 0 || effect.row->kind != EffectKind::OnScreen || !FrameOf(effect)) continue;
        constexpr float Halo = 128;
        const PointF middle = OnScreen(effect.at);
        const bool burns = effect.picture == EffectNumber::Firework; // the others are emoticons
        DrawLight(
            view, Around(middle, effect.width + Halo, effect.height + Halo),
            Dimmed(effect.tint, (burns ? 0.25f : 0.5f) * CurveAt(effect.curve, effect.frame, effect.frames)));
        DrawFrame(view, effect, middle, effect.tint);
    }
    m_pictures.Tidy();
}

void EffectPainter::DrawOverlay(const RenderTarget& view, const Overlay& overlay, PointF foot,
                                float opacity) {
    constexpr float Scale = 1.8f;
    const auto& looks = m_world.effects.files.group(EffectFiles::Overlays);
    const auto number = static_cast<std::size_t>(overlay.kind - 1);
    if (number >= looks.size() || looks[number].frames.empty()) return;
    const auto& frames = looks[number].frames;
    const auto& frame = frames[overlay.StepAt(m_world.now()) % frames.size()];
    Box box =
        Around(foot - PointF{0, overlay.kind == 3 ? 70.f : 40.f},
               static_cast<float>(frame.size.width) * Scale, static_cast<float>(frame.size.height) * Scale);
    if (overlay.kind == Overlay::Growing) {
        constexpr PointF Aside{30, 10};
        const float width = 84 * static_cast<float>(overlay.level), height = width * 3 / 4;
        box = overlay.repeats ? Around(foot + Aside, width, height) : Box{Aside.x, Aside.y, width, height};
    }
    m_pictures.Draw(view, box, frame, {.colour = WithAlpha(White, view.quads() ? opacity : 1)});
}

void EffectPainter::DrawSmall(const RenderTarget& view, const DrawObject& who, int small) {
    constexpr int Frames[] = {0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 5, 6, 6, 6, 7, 7};
    constexpr Box Places[] = {{70, 160, 140, 256},  {66, 160, 140, 256}, {90, 194, 180, 300},
                              {70, 160, 140, 256},  {70, 160, 140, 256}, {100, 180, 200, 256},
                              {100, 170, 200, 256}, {100, 170, 200, 256}};
    const auto* look = m_world.effects.files.FindEffectGroup(small - 1);
    const int step = m_world.effects.smallStep(small);
    const auto number = static_cast<std::size_t>(Frames[step]);
    if (!look || number >= look->frames.size()) return;
    const auto& place = Places[small - 1];
    const PointF foot = FootOf(*who.character, {});
    const Box box{foot.x - place.x, foot.y - place.y, place.width, place.height};
    constexpr float Weak = 0.6f; // at the start, and for the light at the end, too
    const Colour colour = view.quads() ? WithAlpha(White, 160.f / 255 * (step == 0 ? Weak : 1)) : White;
    m_pictures.Draw(view, box, look->frames[number], {.colour = colour});
    if (!view.quads()) return;
    const bool weakLight = step == 0 || step == std::ssize(Frames) - 1;
    DrawLight(view, Around(foot, PoolWidth, PoolHeight), Dimmed(Argb(0xFF808080), weakLight ? Weak : 1));
    if (who.picture->sprite)
        PaintSprite(view, who.at, who.picture->sprite,
                    [](auto& part, Point at, const Sprite& its) { put_rle_sprite(part, at, its); });
    m_pictures.Draw(view, box, look->frames[number], {.colour = colour});
}

void EffectPainter::Shine(const RenderTarget& view, PointF middle, float size, const ImgRecord& picture,
                          Colour colour) {
    m_pictures.Draw(view, Around(middle, size, size), picture, {.colour = colour, .blend = Blend::Glow});
}

void EffectPainter::DrawParticles(const RenderTarget& view) {
    for (const Particle& particle : m_world.effects.particles.all())
        if (m_world.now() >= particle.starts) DrawParticle(view, particle);
}

void EffectPainter::DrawParticle(const RenderTarget& view, const Particle& particle) {
    const Colour light = Dimmed(White, static_cast<float>(std::clamp(particle.alpha, 0, 255)) / 255);
    const auto tinted = [&](std::uint32_t colour) {
        return Dimmed(Argb(colour), static_cast<float>(light.red) / 255);
    };
    const auto shine = [&](PointF middle, float size, int texture, Colour colour) {
        Shine(view, middle, size, m_textures.Getdata(texture), colour);
    };
    const PointF middle = OnScreen(particle.at);
    switch (particle.use) {
    case Particle::Sparkle:
        if (particle.kind == WhiteSparkles)
            shine(middle + PointF{0, 10}, 40, Textures::Sparkle, light);
        else
            shine(middle, 32, Textures::Sparkle,
                  tinted(particle.kind == RedSparkles ? 0xFFFF0000 : 0xFF0000FF));
        return shine(middle, 32, Textures::Sparkle, light);
    case Particle::Spark:
        if (const auto* owner = m_world.characters.find_char_index(particle.owner))
            m_pictures.Draw(view, Around(FootOf(*owner, {}) + particle.at, 16, 20),
                            m_textures.Getdata(Textures::Spark + particle.life / 4 % 3),
                            {.colour = light, .blend = Blend::Glow});
        return;
    case Particle::State:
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
void EffectPainter::DrawSpiral(const RenderTarget& view, const Particle& particle) {
    constexpr Colour Tints[] = {White, Argb(0xFFA0FFA0), Argb(0xFF50C050)};
    constexpr int BrightEnough[] = {0, 23, 39}; // leave out those that are too dark to be seen
    const auto* owner = m_world.characters.find_char_index(particle.owner);
    if (!owner) return;
    const PointF foot = FootOf(*owner, {});
    for (int i = 0; i < 3; ++i) {
        const PointF at = particle.OnSpiral(i);
        const int alpha =
            std::max(particle.alpha - (static_cast<int>(particle.angle) % 360 >= 180 ? 32 : 0), 8);
        if (particle.alpha > BrightEnough[i])
            Shine(view, foot + at, particle.size, m_particles.Getdata(particle.kind),
                  Dimmed(Tints[i], static_cast<float>(alpha) / 255));
    }
}

void EffectPainter::DrawDamageTexts(const RenderTarget& view) {
    struct Look {
        int kind;
        Colour colour;
        int digits;
        std::string_view before;
    };
    constexpr Look Looks[] = {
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
        const PointF middle = OnScreen(text.at);
        const auto draw = [&](const Box& box, int texture, Colour colour) {
            draw_texture_quad(view, box, m_textures.Getdata(texture),
                              {.colour = WithAlpha(colour, opacity), .filter = Filter::Linear});
        };
        if (text.kind == DamageText::Missed) {
            const auto [width, height] = m_textures.Getdata(Textures::Miss).size;
            draw(Around(middle, static_cast<float>(width) / 2, static_cast<float>(height) / 2),
                 Textures::Miss, White);
            continue;
        }
        const auto* look = std::ranges::find(Looks, text.kind, &Look::kind);
        if (look == std::end(Looks)) --look;
        const auto signs = std::string{look->before} + std::to_string(text.value);
        const float size = text.scale * (text.kind == DamageText::Sum ? 1.8f : 1);
        const float step = size * 0.7f;
        float x = middle.x - step * static_cast<float>(signs.size()) / 2;
        for (const char sign : signs) {
            draw({x, middle.y - size, size, size * 1.4f}, look->digits + sign - '0', look->colour);
            x += step;
        }
    }
}
