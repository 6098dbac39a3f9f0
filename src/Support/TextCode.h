#pragma once
// The game's texts are bytes in code page 936, in files, in packets and in every length limit. Drawing and
// the keyboard need characters; logs and the operating system need UTF-8. Decoding follows GB18030, which has
// the same two-byte characters and can also read the client's own Korean. An invalid byte becomes U+FFFD, and
// the text after it is still read.

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

std::u32string StringToWString(std::string_view text);
std::string WStringToString(std::u32string_view text); // characters without a code are left out

std::string ToUtf8(std::string_view text);
std::string FromUtf8(std::string_view utf8);
std::u32string Utf8ToWide(std::string_view utf8);
std::string WideToUtf8(std::u32string_view text);
std::string Utf16ToUtf8(std::u16string_view text);
std::u16string Utf8ToUtf16(std::string_view utf8);
bool IsUtf8(std::string_view text);

// Whether the servers can read the character: it has one or two bytes in code page 936.
bool IsInCodePage(char32_t character);

// How many bytes the character at the given position has: 1, 2 or 4, and never more than the text has left.
std::size_t CharacterLength(std::string_view text, std::size_t at);

// The start of a text, at most the given number of bytes. It never ends in half a character.
std::string_view CutText(std::string_view text, std::size_t maxBytes);

std::vector<std::string> SplitString(std::string_view text, std::string_view delimiter,
                                     bool skipEmpty = false);
std::vector<std::string> SplitStringMulti(std::string_view text, const std::vector<std::string>& delimiters,
                                          bool skipEmpty = false);
std::string JoinStrings(const std::vector<std::string>& pieces, std::string_view separator);
