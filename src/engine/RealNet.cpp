#include "engine/RealNet.h"

#include <filesystem>
#include <fstream>
#include <vector>

#include "base/Guard.h"
#include "base/Log.h"
#include "engine/Curl.h"
#include "engine/RealTcp.h"

namespace qv {

namespace {
constexpr long kConnectSeconds = 10;
constexpr long kDownloadConnectSeconds = 3;
constexpr long kSilenceSeconds = 30;
constexpr std::size_t kLargestAnswer = 4 << 20;  // unpacked; read, it takes up to 70 times as much
constexpr curl_off_t kLargestDownload = 1 << 30;
}  // namespace

class Transfer {
public:
    Transfer(const std::string& url, long connectSeconds) : curl(newCurl(url, connectSeconds)) {
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, kSilenceSeconds);
        set(CURLOPT_WRITEFUNCTION, &Transfer::write);
        set(CURLOPT_WRITEDATA, this);
    }
    virtual ~Transfer() = default;

    virtual void progress() {}              // once a frame
    virtual void finished(bool whole) = 0;  // tells whoever asked

    const CurlEasy curl;

protected:
    template <class T>
    void set(CURLoption option, T value) {
        curl_easy_setopt(curl.get(), option, value);
    }
    template <class T>
    T about(CURLINFO what) const {
        T value{};
        curl_easy_getinfo(curl.get(), what, &value);
        return value;
    }
    virtual bool take(std::string_view bytes) = 0;

private:
    static std::size_t write(char* bytes, std::size_t, std::size_t size, void* self) {
        return static_cast<Transfer*>(self)->take({bytes, size}) ? size : 0;
    }
};

namespace {

class Request : public Transfer {
public:
    Request(const std::string& url, std::function<void(HttpReply)> done)
        : Transfer(url, kConnectSeconds), done_(std::move(done)) {
        set(CURLOPT_ACCEPT_ENCODING, "gzip,deflate");
    }

    // The body is read only once. Held as a whole, it would be sent again, unasked, when a connection in use ends
    // without an answer, and the server would carry out an order twice.
    void post(std::string body) {
        sent_ = std::move(body);
        set(CURLOPT_POST, 1L);
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(sent_.size()));
        set(CURLOPT_READFUNCTION, &Request::read);
        set(CURLOPT_READDATA, this);
    }

    void finished(bool whole) override {
        done_(whole ? HttpReply{static_cast<int>(about<long>(CURLINFO_RESPONSE_CODE)), std::move(body_)} : HttpReply{});
    }

private:
    bool take(std::string_view bytes) override {
        body_ += bytes;
        return body_.size() <= kLargestAnswer;
    }
    static std::size_t read(char* to, std::size_t, std::size_t room, void* self) {
        auto& request = *static_cast<Request*>(self);
        const std::size_t size = request.sent_.copy(to, room, request.read_);
        request.read_ += size;
        return size;
    }

    std::string sent_, body_;
    std::size_t read_ = 0;  // of what is sent
    std::function<void(HttpReply)> done_;
};

// Arrives beside its place, so that the file is there whole or not at all.
class Download : public Transfer {
public:
    Download(const std::string& url, std::string file, std::function<void(int)> percent, std::function<void(bool)> done)
        : Transfer(url, kDownloadConnectSeconds),
          file_(std::move(file)),
          percent_(std::move(percent)),
          done_(std::move(done)) {
        set(CURLOPT_FAILONERROR, 1L);
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        std::error_code ignored;
        std::filesystem::create_directories(std::filesystem::path(file_).parent_path(), ignored);
        part_.open(file_ + ".part", std::ios::binary | std::ios::trunc);
    }
    ~Download() override {
        std::error_code ignored;
        std::filesystem::remove(file_ + ".part", ignored);
    }

    void progress() override {
        const auto all = about<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
        const int percent = all > 0 ? static_cast<int>(arrived_ * 100 / all) : 0;
        if (percent == told_ || !percent_) return;
        told_ = percent;
        const auto tell = percent_;  // a copy: it may abort this download
        tell(percent);
    }

    void finished(bool whole) override {
        part_.close();
        std::error_code trouble;
        if (whole && part_) std::filesystem::rename(file_ + ".part", file_, trouble);
        done_(whole && part_ && !trouble);
    }

private:
    bool take(std::string_view bytes) override {
        arrived_ += static_cast<curl_off_t>(bytes.size());
        return arrived_ <= kLargestDownload &&
               static_cast<bool>(part_.write(bytes.data(), static_cast<std::streamsize>(bytes.size())));
    }

    std::string file_;
    std::ofstream part_;
    curl_off_t arrived_ = 0;
    int told_ = 0;
    std::function<void(int)> percent_;
    std::function<void(bool)> done_;
};

}  // namespace

RealNet::RealNet() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = curl_multi_init();
    scope_.every(0, [this] { step(); });
}

RealNet::~RealNet() {
    while (!transfers_.empty()) abort(transfers_.begin()->first);
    curl_multi_cleanup(multi_);
    curl_global_cleanup();
}

int RealNet::start(std::unique_ptr<Transfer> transfer) {
    const int id = ++lastId_;
    CURL* curl = transfer->curl.get();
    curl_easy_setopt(curl, CURLOPT_PRIVATE, reinterpret_cast<char*>(static_cast<std::intptr_t>(id)));
    transfers_.emplace(id, std::move(transfer));
    curl_multi_add_handle(multi_, curl);
    int running = 0;
    curl_multi_perform(multi_, &running);  // it may leave in this very frame
    return id;
}

std::unique_ptr<Transfer> RealNet::takeOut(int request) {
    auto entry = transfers_.extract(request);
    if (entry.empty()) return nullptr;
    curl_multi_remove_handle(multi_, entry.mapped()->curl.get());
    return std::move(entry.mapped());
}

void RealNet::abort(int request) { takeOut(request); }

void RealNet::step() {
    if (transfers_.empty()) return;
    int count = 0;
    curl_multi_perform(multi_, &count);

    struct End {
        int id;
        CURLcode result;
    };
    std::vector<End> ends;
    while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
        char* id = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &id);
        ends.push_back({static_cast<int>(reinterpret_cast<std::intptr_t>(id)), message->data.result});
    }

    std::vector<int> present;
    for (const auto& [id, transfer] : transfers_) present.push_back(id);
    for (const int id : present)  // a callback may abort any of them
        if (const auto entry = transfers_.find(id); entry != transfers_.end())
            guarded("a download's progress", [&] { entry->second->progress(); });

    for (const End& end : ends) {
        const auto transfer = takeOut(end.id);
        if (!transfer) continue;
        if (end.result != CURLE_OK) printLine(std::string("network: ") + curl_easy_strerror(end.result));
        guarded("a reply", [&] { transfer->finished(end.result == CURLE_OK); });
    }
}

int RealNet::post(std::string url, std::string body, std::function<void(HttpReply)> done) {
    auto request = std::make_unique<Request>(url, std::move(done));
    request->post(std::move(body));
    return start(std::move(request));
}

int RealNet::fetch(std::string url, std::function<void(HttpReply)> done) {
    return start(std::make_unique<Request>(url, std::move(done)));
}

int RealNet::download(
    std::string url, std::string file, std::function<void(int)> percent, std::function<void(bool)> done) {
    return start(std::make_unique<Download>(url, std::move(file), std::move(percent), std::move(done)));
}

std::unique_ptr<Tcp> RealNet::connect(std::string host, int port) { return std::make_unique<RealTcp>(host, port); }

}  // namespace qv
