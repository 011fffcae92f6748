/*
 * Holds the updater's texts in simplified and traditional Chinese as constants, and picks one set
 * by the configured language. Both sets last for the whole run, so callers may keep the views.
 */
#include "update/Lang.h"

#include "core/langConfig.h"

namespace update {
namespace {

// The initializers must stay in the order of the fields in Lang. A field left out compiles and
// becomes an empty text.
constexpr Lang zhcn{
    .newVesion = "检测到新版本，需要更新 %s 资源，是否更新？",
    .newMajorVesion = "发现最新安装包，请退出游戏重新下载安装！",
    .networkError = "网络连接失败，是否再次尝试连接？",
    .noLocalManifest = "安装包缺少资源列表，请重新安装。",
    .decompressFail = "解压缩失败，是否重新更新资源？",
    .updateFail = "更新失败,请重新尝试或者下载最新安装包。",
    .fileRenameFail = "文件重命名失败，是否再次尝试下载？",
    .fileSizeWrong = "文件下载失败，请更换网络重试",
    .unwritable = "更新无法写入，请检查存储空间。是否先以当前版本进入游戏？",
    .resUpdateTitle = "更新说明",
    .updating = "更新中...",
    .decompresing = "解压中，请稍后...",
    .runningGame = "启动游戏...",
    .msgBox_ok = "确认",
    .msgBox_cancle = "取消",
};

constexpr Lang zhtw{
    .newVesion = "檢測到新版本，需要更新 %s 資源，是否更新？",
    .newMajorVesion = "發現最新安裝包，請退出遊戲重新下載安裝！",
    .networkError = "網絡連接失敗，是否再次嘗試連接？",
    .noLocalManifest = "安裝包缺少資源列表，請重新安裝。",
    .decompressFail = "解壓縮失敗，是否重新更新資源？",
    .updateFail = "更新失敗,請重新嘗試或者下載最新安裝包。",
    .fileRenameFail = "文檔重命名失敗，是否再次嘗試下載？",
    .fileSizeWrong = "文檔下載失敗，請更換網路重試",
    .unwritable = "更新無法寫入，請檢查儲存空間。是否先以目前版本進入遊戲？",
    .resUpdateTitle = "更新說明",
    .updating = "更新中...",
    .decompresing = "解壓中，請稍後...",
    .runningGame = "啟動遊戲...",
    .msgBox_ok = "確認",
    .msgBox_cancle = "取消",
};

}  // namespace

// Every language other than "zhtw" gets the simplified texts.
const Lang& lang() { return langConfig::getLanguage() == "zhtw" ? zhtw : zhcn; }

}  // namespace update
