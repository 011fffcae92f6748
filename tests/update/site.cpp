/*
 * Plays a device and its web server for the updater, with a folder on disk, a map of served texts
 * and a host clock that moves on by frames. The constructor lays out the package, then puts its
 * own clock and network in place, which the destructor takes away again. publish() and configure()
 * change only what is served. start() makes a new updater, wait() drives it until it ends or the
 * time is up, and content() reads the files in the order of the search paths.
 */
#include "tests/update/site.h"

#include <minizip/zip.h>
#include <unistd.h>

#include <fstream>

#include "app/client.h"
#include "app/launch.h"
#include "host/clock.h"
#include "host/digest.h"
#include "host/http.h"
#include "host/package.h"
#include "programs/checkout.h"
#include "update/manifest.h"

namespace fs = std::filesystem;
using Tree = nlohmann::json;

namespace {

fs::path scratch(const std::string& name) { return fs::temp_directory_path() / (name + std::to_string(getpid())); }

// The stamp follows the content, so changed content gets a new address: res/t/a.txt is served as
// res/t/a-DIGEST.txt, with the md5 of its text in the middle.
Tree recordOf(const std::string& content) {
    return {{"md5", host::md5(content)}, {"fileSize", content.size()}, {"timeStamp", "-" + host::md5(content)}};
}

}  // namespace

std::string zipped(const Files& files, unsigned mode) {
    const fs::path path = scratch("zipped-");
    zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    for (const auto& [name, content] : files) {
        const zip_fileinfo info{.external_fa = mode << 16};
        zipOpenNewFileInZip(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 1);
        zipWriteInFileInZip(zip, content.data(), content.size());
        zipCloseFileInZip(zip);
    }
    zipClose(zip, nullptr);
    const std::string bytes = host::files::readFile(path).value();
    fs::remove(path);
    return bytes;
}

Site::Site(const Files& packaged, const update::UpdateRules& rules) : folder(scratch("site-")), rules_(rules) {
    fs::remove_all(folder);
    host::files::setWritable(folder / "player");
    Tree list = {
        {"version", "2.1.0.0"}, {"serverCfgUrl", {{"url_android", "https://cfg"}}}, {"assets", Tree::object()}};
    fs::create_directories(folder / "res");
    for (const auto& [name, content] : packaged) {
        fs::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << content;
        list["assets"][name] = recordOf(content);
    }
    std::ofstream(folder / "res/project.manifest") << "\xEF\xBB\xBF" << list;
    prepareProcess({checkout::art(), checkout::res()});
    host::files::prependSearchPath(folder / "res");
    forgetContent();

    const Tree hosts = {{"checkUrl", "https://check"}, {"cdnUrl", "https://first/"}, {"cdnUrl2", "https://second"}};
    web["server_cfg.json"] = Tree{{"updateEnabled", "TRUE"}, {"updateUrl", {{"url_android", hosts}}}}.dump();
    publish("2.1.0.0", packaged);
    host::clock::takeOver(1'800'000'000);
    host::http::playNetwork([this](const host::http::Post& post) -> host::http::Played {
        requests.push_back(post.address);
        const auto found = web.find(post.address.substr(post.address.find('/', 8) + 1));
        if (found == web.end() || (fails && fails(post.address))) return {{.status = 404}};
        return {{.ok = true, .text = found->second, .status = 200}, drips && drips(post.address) ? 3600 : 0.02};
    });
}

Site::~Site() {
    // The updater goes before the network and clock it runs on; the network function holds `this`
    // and must not outlive the site.
    updater.reset();
    host::http::discardAll();
    host::http::playNetwork({});
    host::clock::release();
    useContent({});
    host::files::removeSearchPath(folder / "res");
    forgetContent();
    fs::remove_all(folder);
}

void Site::publish(const std::string& version, const Files& files, const std::function<void(Tree&)>& change) {
    Tree list = {{"version", version}, {"assets", Tree::object()}};
    const auto offer = [&](const std::string& name, const std::string& content) {
        const Tree& record = list["assets"][name] = recordOf(content);
        web[update::addTimeStampForPath(name, record["timeStamp"].get<std::string>())] = content;
    };
    // Files of the version before now answer 404, while server_cfg.json keeps what configure()
    // set.
    std::erase_if(web, [](const auto& file) { return file.first.starts_with("res/"); });
    std::map<std::string, Files> archives;
    // "res/t/p.zip/p/x" splits into the archive "res/t/p.zip" and its entry "p/x". Entries are
    // gathered first because an archive is packed in one go.
    for (const auto& [name, content] : files)
        if (const std::size_t at = name.find(".zip/"); at != name.npos)
            archives[name.substr(0, at + 4)][name.substr(at + 5)] = content;
        else
            offer(name, content);
    for (const auto& [name, inner] : archives) {
        offer(name, zipped(inner));
        // Comes after offer(), which replaces the whole record.
        for (const auto& [child, content] : inner) list["assets"][name]["childList"][child]["md5"] = host::md5(content);
    }
    // The files are already served as they were, so `change` makes the list disagree with them;
    // the size announced below is still that of the changed list's archive.
    if (change) change(list);
    const std::string& archive = web["project.manifest.zip"] = zipped({{"project.manifest", list.dump()}});
    web["version.manifest"] =
        Tree{{"version", version}, {"project.manifest.zip", {{"fileSize", archive.size()}}}}.dump();
}

void Site::configure(const std::string& key, const std::string& value) {
    Tree config = Tree::parse(web["server_cfg.json"]);
    config[key] = value;
    web["server_cfg.json"] = config.dump();
}

// The stamp in an address needn't be known. Something served must begin with `beginning`, or the
// reference is to another file or to nothing.
std::string& Site::served(std::string_view beginning) { return web.lower_bound(std::string(beginning))->second; }

Site& Site::start(double seconds) {
    updater.reset();
    requests.clear();
    ended_ = false;
    useContent({});
    updater = std::make_unique<update::Updater>("", rules_);
    return wait(seconds);
}

Site& Site::wait(double seconds) {
    constexpr double frame = 1.0 / 60;
    // wait(0.01) is less than a frame and still makes one, which lets tests stop the updater at a
    // chosen point; wait(0) makes none.
    for (double passed = 0; passed < seconds && !ended_; passed += frame) {
        host::clock::advance(frame);
        ended_ = !updater->frame(frame);
    }
    if (entered()) useContent(updater->content());
    return *this;
}

Files Site::content() const {
    Files found;
    // emplace keeps the first text found for a name, so a folder earlier in the search path hides
    // a later one.
    for (const fs::path& root : host::files::searchPaths())
        if (fs::exists(root / "t"))
            for (const auto& entry : fs::recursive_directory_iterator(root / "t"))
                if (const auto text = host::files::readFile(entry))
                    found.emplace("res" / entry.path().lexically_relative(root), *text);
    return found;
}

long Site::asked(std::string_view part) const {
    return std::ranges::count_if(requests,
                                 [&](const std::string& address) { return address.find(part) != address.npos; });
}

fs::path Site::cache() const { return folder / "player" / (rules_.folderPerMajor ? "ResUpdate_2_1" : "ResUpdate"); }
