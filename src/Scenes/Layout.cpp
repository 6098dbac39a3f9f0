/*
 * Reads a screen's layout file and turns its button records into working buttons. ReadLayout
 * decodes the bytes in file order: four counts, then buttons, a group of pictures that is passed
 * over, pictures and texts. Each read carries a check number, and the first one that fails is
 * reported instead of an exception. LoadLayout adds the file access and gives an empty layout on
 * failure. BuildButtons then joins the records with their pictures and actions.
 */
#include "Scenes/Layout.h"

#include "Data/FileHeader.h"
#include "Interface/Ui.h"
#include "Support/ByteReader.h"

#include <algorithm>
#include <charconv>

namespace {

// Remembers the first check at which the file was too short.
class CheckedReader {
public:
    explicit CheckedReader(std::span<const std::byte> bytes) : m_in{bytes} {}

    int i32(int check) { return Checked(m_in.i32(), check); }
    int u8(int check) { return Checked(m_in.u8(), check); }
    std::string text(int length, int check) {
        return Checked(m_in.text(static_cast<std::size_t>(length)), check);
    }
    void skip(std::size_t count) { m_in.skip(count); }

    // Reads records: as many as the file announces, but not more than it holds.
    template <typename Record, typename Read>
    void records(std::vector<Record>& records, int count, Read read) {
        // A negative count turns into a huge one, -1 into 4,294,967,295, and the loop then ends at
        // the first failed check. The record that ran short is still added, so the lists count
        // only if no check failed.
        for (auto left = static_cast<std::uint32_t>(count); left > 0 && m_check == 0; --left)
            records.push_back(read());
    }
    // Checks have consecutive numbers; those of a record's numbers are four apart.
    std::vector<int> numbers(int count, int check) {
        std::vector<int> numbers;
        // Thirteen numbers from check 127 on have the checks 127, 131 and so on up to 175.
        for (int i = 0; i < count; ++i) numbers.push_back(i32(check + 4 * i));
        return numbers;
    }

    int failedCheck() const { return m_check; }

private:
    template <typename T>
    T Checked(T value, int check) {
        // Later failures don't replace the first. 0 means that nothing failed, so it can't serve
        // as a check number.
        if (m_in.failed() && m_check == 0) m_check = check;
        return value;
    }
    ByteReader m_in;
    int m_check = 0;
};

Layout::Button ReadButton(CheckedReader& in) {
    // The thirteenth number isn't used, but it has to be read for the next record to start at the
    // right byte.
    auto n = in.numbers(13, 127);
    return {.page = n[0],
            .at = {n[1], n[2]},
            .track = n[3],
            .value = n[4],
            .pictures = {n[5], n[6], n[7], n[8]},
            .action = n[9],
            .slider = n[10] == 0,
            .key = n[11]};
}

Layout::Picture ReadPicture(CheckedReader& in, int check) {
    auto n = in.numbers(7, check);
    return {.page = n[0],
            .at = {n[1], n[2]},
            .picture = n[3],
            .alpha = n[4] & 0xFF,
            .drawKind = n[5],
            .show = n[6]};
}

Layout::Text ReadText(CheckedReader& in) {
    auto n = in.numbers(4, 275);
    // The group is stored as text behind a length byte: 3 and "166" give group 166. Without
    // leading digits it stays 0.
    auto digits = in.text(in.u8(291), 300);
    int group = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), group);
    return {.page = n[0], .at = {n[1], n[2]}, .group = group, .index = n[3]};
}

bool IsThere(const Layout::Button& button, const ImgProcess& pictures) {
    // Picture numbers start at 1. The hover picture decides whether a button exists, because
    // BuildButtons also takes the size from it.
    const int hover = button.pictures[1];
    return hover >= 1 && hover <= pictures.count();
}

} // namespace

LayoutFile ReadLayout(std::span<const std::byte> bytes) {
    constexpr std::size_t header = 49;
    if (bytes.empty()) return {{}, 106};
    // The same number as the first check of the counts below, as the file ends within its header
    // either way.
    if (bytes.size() < header) return {{}, 113};
    CheckedReader in{bytes};
    in.skip(FileHeader);
    auto counts = in.numbers(4, 113);

    Layout layout;
    std::vector<Layout::Picture> unused; // only used by the layouts' editor
    in.records(layout.buttons, counts[0], [&] { return ReadButton(in); });
    // Has to be read although it is thrown away, since the records that follow have no position of
    // their own.
    in.records(unused, counts[1], [&] { return ReadPicture(in, 191); });
    in.records(layout.pictures, counts[2], [&] { return ReadPicture(in, 233); });
    in.records(layout.texts, counts[3], [&] { return ReadText(in); });
    return {std::move(layout), in.failedCheck()};
}

Layout LoadLayout(const DataFolder& folder, std::string_view routine, std::string_view name,
                  const ImgProcess& pictures) {
    constexpr int noButtons = 310;
    // A file that can't be read counts as empty and so fails with check 106.
    const auto bytes = folder.Read(name).value_or(Bytes{});
    auto [layout, failedCheck] = ReadLayout(bytes);
    // Without any pictures no button could be there, so this check is left out then.
    if (failedCheck == 0 && pictures.count() > 0 &&
        std::ranges::none_of(layout.buttons, [&](auto& button) { return IsThere(button, pictures); }))
        failedCheck = noButtons;
    if (failedCheck == 0) return std::move(layout);
    folder.FileLoadFail(routine, failedCheck, name);
    return {};
}

ButtonSet BuildButtons(const Layout& layout, const ImgProcess& pictures, const Ui& ui,
                       const SceneActions& actions) {
    auto picture = [&](int number) {
        return number >= 1 && number <= pictures.count() ? pictures.Getdata(number - 1) : ImgRecord{};
    };
    // There is a place for each record, even for those skipped below, so a button keeps its number
    // from the file, by which the scenes address it.
    ButtonSet set{static_cast<int>(layout.buttons.size()), ui.pointer, ui.playSound};
    for (int i = 0; i < set.count(); ++i) {
        const auto& from = At(layout.buttons, i);
        auto [normal, hover, pressed, disabled] = from.pictures;
        if (!IsThere(from, pictures)) continue;

        button_type button{.number = i,
                           .at = from.at,
                           .size = picture(hover).size,
                           .images = {picture(normal), picture(hover), picture(pressed), picture(disabled)}};
        // An action number without a function leaves the button visible but without effect.
        if (auto action = actions.find(from.action); action != actions.end())
            (from.slider ? button.onMove : button.onClick) = action->second;
        if (from.slider) {
            button.kind = ButtonKind::Slider;
            (from.track < 0 ? button.down : button.across) =
                Track{from.track < 0 ? from.at.y : from.at.x, std::abs(from.track)};
            button.SetScrollValue(from.value);
        }
        set.set_button(i, std::move(button));
    }
    return set;
}
