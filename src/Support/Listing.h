#pragma once
// A list that the server sends row by row, with a packet for its end. The last list stays until the new one is
// complete. So the player never sees a part of a list, nor two late answers in one.
//
//     Listing<Room> m_rooms;
//
//     m_rooms.Add(room); // for each row
//     m_rooms.End();     // from now on rows() has them

#include <cstddef>
#include <utility>
#include <vector>

template <typename Row, std::size_t Most = 1000> // a server that never ends its list can't fill the memory
class Listing {
public:
    const std::vector<Row>& rows() const { return m_rows; }
    const std::vector<Row>& arriving() const { return m_arriving; }

    void Begin() { m_arriving.clear(); } // for lists that have a packet for this, too
    void Add(Row row) {
        if (m_arriving.size() < Most) m_arriving.push_back(std::move(row));
    }
    std::vector<Row>& End() { return m_rows = std::exchange(m_arriving, {}); }
    void Clear() { m_rows = m_arriving = {}; }

private:
    std::vector<Row> m_rows, m_arriving;
};
