/*
 * Draws what Effects keeps. For each character the overlays and the effects of kind Under come
 * below it and the other effects it holds above it; those of kind OnScreen are drawn in one pass
 * for the whole view. The constructor hangs these methods on places in the drawing of a frame, and
 * also ties loading, zone change and reset to the matching calls on Effects. The running effects
 * pass through FrameOf, which picks the picture for the moment or none at all. Their time isn't
 * moved on here but in Effects::Move, so drawing twice shows the same picture.
 */
#include "World/Effects/EffectPainter.h"

#include "Graphic/Sprites.h"
#include "Support/At.h"
#include "World/Effects/EffectNumbers.h"
#include "World/World.h"

namespace {

// Kinds without a light of their own, such as Warm and Dark, come out black. The strength is set
// by the caller with Dimmed.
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

// The level decides first for GrowingLight: levels 0 to 4 are white, 5 to 9 and 10 to 14 have the
// next two colours, and from 15 on the glow of the row counts as for other effects.
Colour TintOf(const ActiveEffect& effect) {
    constexpr Colour growing[] = {White, Argb(0xFFADFF2F), Argb(0xFFEE82EE)}; // each for five levels
    const auto stage = static_cast<std::size_t>(std::max(effect.level, 0)) / 5;
    if (effect.effect == EffectNumber::GrowingLight && stage < std::size(growing)) return growing[stage];
    if (effect.row->glow == EffectGlow::Dark) return Argb(0xFF0A0A0A);
    if (effect.row->glow != EffectGlow::Warm) return White;
    // At level 10 the two weaker parts are 160 - 50 = 110 and 128 - 50 = 78. The limit at 0 keeps
    // high levels from wrapping round to bright values.
    const auto less = [&](int from) {
        return static_cast<std::uint8_t>(std::clamp(from - 5 * effect.level, 0, 255));
    };
    return {255, less(160), less(128)};
}

constexpr float PoolWidth = 256, PoolHeight = 153.6f; // size of the light on the ground

// Lets overlays and standing effects fade together with their character; 1 when no fade is
// running.
float OpacityOf(const char_type& character) {
    return character.fade.running() ? static_cast<float>(character.fade.alpha) / 255 : 1;
}

} // namespace

EffectPainter::EffectPainter(World& world, const ImgProcess& textures, const ImgProcess& particles,
                             Places& places)
    : m_world{world}, m_textures{textures}, m_particles{world, textures, particles, m_pictures},
      m_places(places, *this) {
    m_places.Attach({
        {LoadingPlace::Effects,
         [](EffectPainter& self) { self.m_world.effects.create_effect(self.m_world.files); }},
        {ZonePlace::Effects,
         [](EffectPainter& self) {
             // Effects that may travel to the next zone stay, but particles don't.
             self.m_world.effects.ClearEffectInstances(true);
             self.m_world.effects.particles.ClearEffectPools();
         }},
        {ResetPlace::Notices,
         [](EffectPainter& self) {
             // The kept pictures are dropped along with the effects that used them.
             self.m_world.effects.Clear();
             self.m_pictures = {};
         }},
        {CharacterPlace::Overlays, &EffectPainter::DrawUnder},
        {CharacterPlace::Attachments, &EffectPainter::DrawOver},
        {ScenePlace::Effects,
         [](EffectPainter& self, const RenderTarget& view) { self.m_particles.DrawParticles(view); }},
        {ScenePlace::LastEffects,
         [](EffectPainter& self, const RenderTarget& view) { self.m_particles.DrawDamageTexts(view); }},
        {DrawPlace::ScreenEffects, &EffectPainter::DrawInTheSky},
    });
}

void EffectPainter::DrawUnder(const RenderTarget& view, const DrawObject& who) {
    const char_type& character = *who.character;
    const PointF foot = FootOf(character, {});
    // Overlays of all characters are in one list, so each character picks its own. A dashing one
    // has them 40 higher.
    for (const Overlay& overlay : m_world.effects.overlays())
        if (overlay.owner == character.id())
            DrawOverlay(view, overlay,
                        foot - PointF{0, character.animation.action == Action::Dashing ? 40.f : 0},
                        OpacityOf(character));
    // Of returns null for empty places, for small effects and for slots that belong to another
    // owner by now. These effects are drawn after the overlays and so lie over them.
    for (std::size_t place = 0; place < character.effects.eff_pos.size(); ++place)
        if (const auto* effect = m_world.effects.Of(character, place))
            if (effect->row->kind == EffectKind::Under)
                DrawStanding(view, *effect, foot, OpacityOf(character));
}

void EffectPainter::DrawOver(const RenderTarget& view, const DrawObject& who) {
    const char_type& character = *who.character;
    const PointF foot = FootOf(character, {});
    for (std::size_t place = 0; place < character.effects.eff_pos.size(); ++place) {
        // A place holds either the number of a small effect, 1 to 8, or that of a slot. For a
        // small one Of returns null, and the loop goes on to the next place.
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
        // The first kind was drawn by DrawUnder. The second isn't returned by Of and is listed to
        // complete the switch.
        case EffectKind::Under:
        case EffectKind::OnScreen:
            break;
        }
    }
}

// Returns null while there is nothing to show: before the start time, in the hidden steps below 0,
// or when the files have no such picture. Callers must check for it.
const ImgRecord* EffectPainter::FrameOf(const ActiveEffect& effect) const {
    const auto* look = m_world.effects.files.Find(effect.picture);
    const bool still = effect.row->kind == EffectKind::Flying && effect.effect != EffectNumber::Swarm;
    // Flying effects other than Swarm stay on their first picture: step 7 becomes 0, but -3 stays
    // -3 and is still hidden.
    const int frame = still ? std::min(effect.frame, 0) : effect.frame;
    const bool waits = m_world.now() < effect.stepped;
    if (!look || waits || frame < 0 || frame >= std::ssize(look->frames)) return nullptr;
    return &At(look->frames, frame);
}

void EffectPainter::DrawFrame(const RenderTarget& view, const ActiveEffect& effect, PointF middle,
                              Colour colour) {
    if (const auto* frame = FrameOf(effect))
        m_pictures.Draw(view, Box::around(middle, effect.width, effect.height), *frame,
                        {.colour = view.quads() ? colour : White});
}

// Does nothing on a view without quads, so callers needn't ask before they call it.
void EffectPainter::DrawLight(const RenderTarget& view, const Box& box, Colour colour) {
    constexpr int light = 8;
    if (view.quads())
        m_pictures.Draw(view, box, m_textures.Getdata(light), {.colour = colour, .blend = Blend::Glow});
}

void EffectPainter::DrawAttached(const RenderTarget& view, const ActiveEffect& effect, PointF foot) {
    if (!FrameOf(effect)) return;
    const PointF middle = foot + effect.at;
    // The tint and opacity only count on a view with quads; DrawFrame uses white otherwise.
    const Colour colour = WithAlpha(effect.tint, effect.opacity());
    DrawFrame(view, effect, middle, colour);
    const auto glow = effect.row->glow;
    if (glow == EffectGlow::None || !view.quads()) return;
    // Depends on the order of EffectGlow: Green to Grey come before Amber and light the ground.
    // None has been sorted out above.
    const bool onGround = glow < EffectGlow::Amber;
    // Puts the light a fifth as far from the foot as the picture. With at.y = -50 the picture's
    // middle is 50 above the foot and the light's is 10 above it.
    const PointF lower = middle + PointF{0, effect.at.y / 5 - effect.at.y};
    DrawLight(view,
              onGround ? Box::around(foot, PoolWidth, PoolHeight)
                       : Box::around(lower, effect.width, effect.height),
              Dimmed(LightOf(glow), CurveAt(effect.curve, effect.frame, effect.frames)));
    // The picture comes once more, so that it lies over the light as well as under it.
    DrawFrame(view, effect, middle, colour);
}

// `target` is the foot of the character it flies to, on the screen. The light falls there and not
// below the flying picture.
void EffectPainter::DrawFlying(const RenderTarget& view, const ActiveEffect& effect, PointF target) {
    constexpr float height = 40; // above the ground
    const auto* frame = FrameOf(effect);
    if (!frame || !frame->pixels || frame->kind == ImageKind::Block) return;
    // Launch made `at` a position in the zone, so the camera has to be taken off again.
    const PointF middle = effect.at - Exact(m_world.view.camera) - PointF{0, height};
    if (effect.row->glow != EffectGlow::None)
        DrawLight(view, Box::around(target, PoolWidth, PoolHeight), LightOf(effect.row->glow));
    const Box box = Box::around(middle, effect.width, effect.height);
    const QuadStyle style{.colour = WithAlpha(White, static_cast<float>(effect.alpha) / 255),
                          .filter = Filter::Linear};
    // The values are copied into the function, so it doesn't depend on the locals of this method.
    view.Paint([frame, box, style, turned = effect.turned](const RenderTarget& part) {
        draw_texture_quad_rotated(part, box, *frame, turned, style);
    });
}

void EffectPainter::DrawStanding(const RenderTarget& view, const ActiveEffect& effect, PointF foot,
                                 float opacity) {
    // Effects::Step clears `toggled` after a round, which hides the effect here although it keeps
    // its slot and goes on counting.
    if (EffectNumber::IsToggled(effect.effect) && !effect.toggled) return;
    if (EffectNumber::NeedsQuads(effect.effect) && !view.quads()) return;
    DrawFrame(view, effect, foot + effect.at,
              WithAlpha(TintOf(effect), static_cast<float>(effect.alpha) / 255 * opacity));
}

void EffectPainter::DrawInTheSky(const RenderTarget& screen) {
    // Clipped to the game's view, because fireworks and their halo can reach past its edge.
    const RenderTarget view = screen.Clipped(GameView);
    for (const ActiveEffect& effect : m_world.effects.all()) {
        // An empty slot has effect 0 and must be passed over before its row is read.
        if (effect.effect == 0 || effect.row->kind != EffectKind::OnScreen || !FrameOf(effect)) continue;
        constexpr float halo = 128;
        const PointF middle = effect.at - Exact(m_world.view.camera);
        const bool burns = effect.picture == EffectNumber::Firework; // the others are emoticons
        DrawLight(
            view, Box::around(middle, effect.width + halo, effect.height + halo),
            Dimmed(effect.tint, (burns ? 0.25f : 0.5f) * CurveAt(effect.curve, effect.frame, effect.frames)));
        DrawFrame(view, effect, middle, effect.tint);
    }
    // Done once after the whole pass and not in the methods that run for each character.
    m_pictures.Tidy();
}

void EffectPainter::DrawOverlay(const RenderTarget& view, const Overlay& overlay, PointF foot,
                                float opacity) {
    constexpr float scale = 1.8f;
    const auto& looks = m_world.effects.files.group(EffectFiles::Overlays);
    // Kinds count from 1. A kind of 0 turns into a huge number here and fails the check below,
    // which also keeps the remainder from dividing by zero frames.
    const auto number = static_cast<std::size_t>(overlay.kind - 1);
    if (number >= looks.size() || looks[number].frames.empty()) return;
    const auto& frames = looks[number].frames;
    const auto& frame = frames[overlay.StepAt(m_world.now()) % frames.size()];
    Box box = Box::around(foot - PointF{0, overlay.kind == 3 ? 70.f : 40.f}, frame.size, scale);
    // Level 2 gives 168 by 126. While it repeats it is placed at the foot; when it plays once it
    // has a fixed place at the corner of the view.
    if (overlay.kind == Overlay::Growing) {
        constexpr PointF aside{30, 10};
        const float width = 84 * static_cast<float>(overlay.level), height = width * 3 / 4;
        box =
            overlay.repeats ? Box::around(foot + aside, width, height) : Box{aside.x, aside.y, width, height};
    }
    m_pictures.Draw(view, box, frame, {.colour = WithAlpha(White, view.quads() ? opacity : 1)});
}

// `small` must be 1 to 8, since it picks a row of `places`; DrawOver checks that.
void EffectPainter::DrawSmall(const RenderTarget& view, const DrawObject& who, int small) {
    // Picture for each step. There must be an entry for every step up to lastStep in
    // Effects::MoveSmall, which is 17.
    constexpr int frames[] = {0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 5, 6, 6, 6, 7, 7};
    // The first two numbers say how far the box begins to the left of and above the foot, the
    // others are its size. The third row is centred, as 90 is half of 180, and reaches 300 - 194 =
    // 106 below the foot.
    constexpr Box places[] = {{70, 160, 140, 256},  {66, 160, 140, 256}, {90, 194, 180, 300},
                              {70, 160, 140, 256},  {70, 160, 140, 256}, {100, 180, 200, 256},
                              {100, 170, 200, 256}, {100, 170, 200, 256}};
    const auto* look = m_world.effects.files.FindEffectGroup(small - 1);
    const int step = m_world.effects.smallStep(small);
    const auto number = static_cast<std::size_t>(frames[step]);
    if (!look || number >= look->frames.size()) return;
    const auto& place = places[small - 1];
    const PointF foot = FootOf(*who.character, {});
    const Box box{foot.x - place.x, foot.y - place.y, place.width, place.height};
    constexpr float weak = 0.6f; // at the start, and for the light at the end, too
    // Drawn at 160 of 255, and in the first step at 96.
    const Colour colour = view.quads() ? WithAlpha(White, 160.f / 255 * (step == 0 ? weak : 1)) : White;
    m_pictures.Draw(view, box, look->frames[number], {.colour = colour});
    if (!view.quads()) return;
    const bool weakLight = step == 0 || step == std::ssize(frames) - 1;
    DrawLight(view, Box::around(foot, PoolWidth, PoolHeight), Dimmed(Argb(0xFF808080), weakLight ? weak : 1));
    // The light has covered the character, so its sprite is painted again, and after it the
    // picture for a second time.
    if (who.picture->sprite)
        PaintSprite(view, who.at, who.picture->sprite,
                    [](auto& part, Point at, const Sprite& its) { put_rle_sprite(part, at, its); });
    m_pictures.Draw(view, box, look->frames[number], {.colour = colour});
}
