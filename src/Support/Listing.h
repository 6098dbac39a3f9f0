#pragma once
// A list that the server sends row by row, with a packet for its end. The last list stays until the new one is
// complete, and the player sees neither a part of a list nor two late answers in one.
//
//     Listing<Room> m_rooms;
//
//     m_rooms.Add(room); // for each row
//     m_rooms.End();     // from now on they are the `rows`

#include <cstddef>
#include <utility>
#include <vector>

template <typename Row, std::size_t Most = 1000> // a server that never ends its list can't fill the memory
struct Listing {
    std::vector<Row> rows, arriving;

    void Begin() { arriving.clear(); } // for lists that have a packet for this, too
    void Add(Row row) {
        if (arriving.size() < Most) arriving.push_back(std::move(row));
    }
    std::vector<Row>& End() { return rows = std::exchange(arriving, {}); }
    void Clear() { rows = arriving = {}; }
};
