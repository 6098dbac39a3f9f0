/*
 * Keeps a ring of the hero's latest moves. Look runs through a hook whenever the hero has been
 * processed and stores a move when the target has changed; Text lists the ring for a report.
 */
#include "Framework/Reports/LastMoves.h"

#include "Support/At.h"

LastMoves::LastMoves(Places& places, const World& world)
    : m_world{world}, m_looking{places.move.Add(MovePlace::HeroDone, [this] { Look(); })} {}

void LastMoves::Look() {
    const auto& [hero, zone] = std::pair{&m_world.hero(), m_world.zones.current()};
    const auto& way = hero->motion;
    // The exchange comes first, so a new target is remembered even when it isn't recorded. Each
    // target is therefore judged once, not on every call.
    if (way.target == std::exchange(m_target, way.target) || way.arrived() || !zone) return;
    m_moves[m_next] = {.zone = zone->number(),
                       .from = way.at,
                       .to = way.target,
                       .fromMark = zone->ObstacleAt(way.at),
                       .toMark = zone->ObstacleAt(way.target),
                       .direction = hero->animation.dir};
    m_previous = m_next;
    m_next = (m_next + 1) % m_moves.size();
}

std::string LastMoves::Text() const {
    constexpr std::array arrows = {"↑", "↗", "→", "↘", "↓", "↙", "←", "↖"};
    std::string text;
    for (std::size_t i = 0; i < m_moves.size(); ++i) {
        // Begins at the slot that is overwritten next, which holds the oldest move once the ring
        // is full. With m_next 3 the order is 3 to 9, then 0 to 2; empty slots are skipped.
        const auto index = (m_next + i) % m_moves.size();
        if (const auto& move = m_moves[index])
            text += Sprintf("[Index] : %d Zone :%d Start[%d,%d] Mask :%d -> Dest[%d,%d] Mask :%d Dir : %s\n",
                            index, move->zone, move->from.x, move->from.y, move->fromMark, move->to.x,
                            move->to.y, move->toMark, At(arrows, move->direction % 8));
    }
    return text + Sprintf("NextPush :%d\nPrev :%d\n", m_next, m_previous);
}
