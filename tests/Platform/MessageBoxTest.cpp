/*
 * Without a visible screen a box must not wait for a click: it prints its text and gives the most
 * cautious answer it offers. Percent signs must come out unchanged.
 */
#include "Platform/MessageBox.h"

#include <gtest/gtest.h>

#include <cstdlib>

TEST(MessageBox, AnswersItselfWhenNobodySeesIt) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    testing::internal::CaptureStderr();
    EXPECT_EQ(ShowMessageBox(BoxKind::Error, "알림", "100% %s"), BoxAnswer::Ok);
    EXPECT_EQ(ShowMessageBox(BoxKind::YesNo, "Client", "Delete everything?"), BoxAnswer::No);
    EXPECT_EQ(ShowMessageBox(BoxKind::OkCancel, "Client", "Go on?"), BoxAnswer::Cancel);
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "알림: 100% %s\nClient: Delete everything?\nClient: Go on?\n");
}
