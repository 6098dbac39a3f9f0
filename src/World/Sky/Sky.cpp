/*
 * Turns the server's weather orders into gradual changes. Obey mostly sets flags; Move then brings
 * clouds, drops, flakes and petals towards them, each at its own beat, runs the flash and plays
 * the thunder that is due. What the zone allows is checked when the flags are used, not when they
 * are set, so an order outlasts a zone where it shows nothing. The hooks answer questions about
 * weddings and storms from the same flags.
 */
#include "World/Sky/Sky.h"

#include "Sound/SoundNumbers.h"

#include <cmath>

namespace {

constexpr int MostClouds = 112;
constexpr int ArenaZone = 60, PetalZone = 223;

// One flash of lightning in steps of 20 ms: first dark areas light up, then everything, then it fades.
constexpr Sky::Flash Flashes[] = {
    {128, Blend::Flash}, {128, Blend::Flash}, {128, Blend::Flash}, {255, Blend::Alpha},
    {223, Blend::Alpha}, {255, Blend::Glow},  {223, Blend::Glow},  {191, Blend::Glow},
    {159, Blend::Glow},  {127, Blend::Glow},  {95, Blend::Glow},   {64, Blend::Glow},
};
constexpr int FlashSteps = static_cast<int>(std::size(Flashes));

} // namespace

Sky::Sky(World& world, const GameOption& option)
    : m_world{world}, m_option{option}, m_hooks{
                                            world.OnWeather.Add([this](int order) { Obey(order); }),
                                            world.OnPetals.Add([this](bool fall) { LetPetalsFall(fall); }),
                                            world.ask.wedding.Add([this] { return m_wedding; }),
                                            world.ask.storms.Add([this] { return m_rains; })} {}

const ZoneInfo* Sky::zone() const {
    const auto* zone = m_world.zones.current();
    return zone ? &zone->info() : nullptr;
}

bool Sky::CanRain() const {
    const auto* info = zone();
    return info && (info->weather == ZoneWeather::Open || info->weather == ZoneWeather::RainOnly) &&
           m_world.zones.number() != ArenaZone;
}

bool Sky::HasClouds() const {
    const auto* info = zone();
    return info && info->weather != ZoneWeather::Snow;
}

bool Sky::foggy() const {
    const auto* info = zone();
    return info && info->weather == ZoneWeather::Fog && (m_option.WeatherEffect || m_cloudy);
}

void Sky::Obey(int order) {
    // Kept even for orders without a case below: snow and petals depend on the last order alone,
    // so any other order ends them.
    m_order = order;
    switch (order) {
    case Clear:
        m_cloudy = m_rains = false;
        break;
    case Clouds:
        m_cloudy = true;
        break;
    case Rain:
    case Thunder:
        m_cloudy = true;
        m_rains = true;
        if (order == Thunder && HasClouds()) Strike();
        break;
    // The clouds stay until Clear.
    case RainEnds:
        m_rains = false;
        break;
    case WeddingBegins:
    case WeddingEnds:
        m_wedding = order == WeddingBegins;
        break;
    default:
        break;
    }
}

bool Sky::otherPetals() const {
    // An order for the usual petals wins over the zone's own kind.
    return m_order == OtherPetals || (m_order != Petals && m_world.zones.number() == PetalZone);
}

void Sky::LetPetalsFall(bool fall) {
    m_petalsFall = fall && ((m_world.zones.number() == 0 && m_option.FogEffect) || otherPetals());
}

// However often the server sends this, the screen flashes only now and then.
void Sky::Strike() {
    constexpr std::size_t mostThunder = 3;
    constexpr Milliseconds pause = 1000;
    const auto now = m_world.now();
    // Refuses while a flash runs, while three thunders wait, or within a second of the last flash;
    // m_struck is 0 before the first. After a flash at 5000 the next is possible from 6000, and
    // its thunder comes between 5700 and 8200.
    if (m_flashing >= 0 || m_thunder.size() == mostThunder || (m_struck != 0 && now < m_struck + pause))
        return;
    m_flashing = 0;
    m_struck = now;
    m_thunder.push_back(now + 700 + static_cast<Milliseconds>(m_world.random.Below(2500)));
}

std::optional<Sky::Flash> Sky::flash() const {
    return m_flashing >= 0 ? std::optional{Flashes[m_flashing]} : std::nullopt;
}

// m_struck is left alone, so the pause between flashes also holds across a reset. Emptied flakes
// have position 0 again, which MoveSnow relies on.
void Sky::Reset() {
    m_order = Clear;
    m_cloudy = m_rains = m_wedding = m_petalsFall = false;
    m_clouds = m_petalStrength = 0;
    m_raining = 0;
    m_flashing = -1;
    m_shineUntil = 0;
    m_thunder.clear();
    m_drops = {};
    m_flakes = {};
    m_petals = {};
}

void Sky::Move() {
    // MoveSnow uses the zone without a check, so nothing may move before there is one.
    if (!zone()) return;
    const auto now = m_world.now();
    if (m_cloudStep.Tick(now)) m_clouds = std::clamp(m_clouds + (m_cloudy ? 1 : -1), 0, MostClouds);
    // Follows the clock, so that the screen isn't white for longer on a slow machine.
    if (m_flashing >= 0)
        m_flashing = static_cast<int>(std::min<Milliseconds>((now - m_struck) / 20, FlashSteps));
    if (m_flashing == FlashSteps) {
        m_flashing = -1;
        m_shineUntil = now + 60'000 + static_cast<Milliseconds>(m_world.random.Below(30'000));
    }
    // A thunder that is due is dropped in any case, but is only heard where it can rain. The two
    // sounds take turns.
    std::erase_if(m_thunder, [&](Milliseconds due) {
        if (now < due) return false;
        if (CanRain()) m_world.sound.PlaySound(SoundNumber::FirstThunder + m_rolled++ % 2, {400, 240});
        return true;
    });
    if (m_fallStep.Tick(now)) {
        MoveRain();
        MoveSnow();
    }
    if (m_petalStep.Tick(now)) MovePetals();
}

// Starts at most `above` pixels over the view.
void Sky::Begin(Falling& one, int above, bool anywhere) {
    Random& random = m_world.random;
    // Drops can start beyond the right edge, because the wind carries them to the left.
    one = {.at = {static_cast<float>(random.Below(1000) - 60), -static_cast<float>(random.Below(above))},
           .near = 0.4f + 0.01f * static_cast<float>(random.Below(60)),
           .angle = static_cast<float>(random.Below(360)),
           .falls = true};
    // With `above` equal to the height of the view, this puts the start somewhere inside the view.
    if (anywhere) one.at.y += GameView.height();
}

void Sky::MoveRain() {
    const bool seen = m_option.WeatherEffect && CanRain();
    // One more drop joins in each step. When the rain ends, no new ones begin, but those in the
    // air finish their fall.
    m_raining = m_rains && seen ? std::min(m_raining + 1, m_drops.size()) : 0;
    for (std::size_t i = 0; i < m_drops.size(); ++i) {
        Falling& drop = m_drops[i];
        if (!drop.falls && i < m_raining) Begin(drop, 100);
        // In a zone without rain, drops vanish at once instead of falling on.
        if (!CanRain()) drop.falls = false;
        if (!drop.falls) continue;
        drop.at = drop.at + Wind * drop.near;
        if (drop.at.y > static_cast<float>(GameView.height())) drop.falls = false;
    }
}

void Sky::MoveSnow() {
    const bool snows = m_option.WeatherEffect && (zone()->weather == ZoneWeather::Snow || m_order == Snow);
    for (Falling& flake : m_flakes) {
        if (!snows) {
            flake.falls = false;
            continue;
        }
        // A flake at position 0 has never fallen. The first snow thus fills the whole view, and
        // later flakes come in from above.
        if (!flake.falls) Begin(flake, GameView.height(), flake.at == PointF{});
        flake.angle += 2;
        const float sway = std::sin(flake.angle / 57.3f) * 0.6f;
        flake.at = flake.at + PointF{sway, 1.8f * flake.near};
        if (flake.at.y > static_cast<float>(GameView.height())) flake.falls = false;
    }
}

// Petals only exist in zones with blossoms. They don't follow the hero into other zones.
void Sky::MovePetals() {
    constexpr int full = 16;
    const bool ordered = m_order == Petals || m_order == OtherPetals;
    const bool fall = ordered || (m_petalsFall && (m_world.zones.number() == 0 || otherPetals()));
    // Strength fades by 1 a step. In the step in which it reaches 0, the loop below ends every
    // petal, so none is left falling when this returns early.
    if (!fall && m_petalStrength == 0) return;
    m_petalStrength = std::clamp(m_petalStrength + (fall ? 1 : -1), 0, full);
    for (Falling& petal : m_petals) {
        if (!petal.falls && fall) Begin(petal, GameView.height());
        petal.angle += 5;
        const float sway = std::sin(petal.angle / 57.3f) * 2.2f;
        // The sway is 2.2 at most to either side, so with the -1 petals drift to the left on the
        // whole.
        petal.at = petal.at + PointF{sway - 1, 3.2f * petal.near};
        if (petal.at.y > static_cast<float>(GameView.height()) || m_petalStrength == 0) petal.falls = false;
    }
}
