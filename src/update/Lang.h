#pragma once
#include <string_view>

namespace update {

// The updater's texts. They are compiled in, so that they are there even when the content is broken.
struct Lang {
    std::string_view newVesion, newMajorVesion, networkError, noLocalManifest, decompressFail, updateFail,
        fileRenameFail, fileSizeWrong, unwritable, resUpdateTitle, updating, decompresing, runningGame, msgBox_ok,
        msgBox_cancle;
};

const Lang& lang();  // in the language of this build's region

}  // namespace update
