#pragma once
// System message boxes, for what must be said before the game can draw. Without a display the text goes to
// standard error and the box answers itself: OK, or "No" or "Cancel" where there is a choice.

#include <string>

enum class BoxKind { Information, Error, YesNo, OkCancel };
enum class BoxAnswer { Ok, Yes, No, Cancel };

BoxAnswer ShowMessageBox(BoxKind kind, const std::string& captionUtf8, const std::string& textUtf8);
