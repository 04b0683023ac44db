// Save archives travel as files: neither scrambled nor held in memory.
#include <filesystem>
#include <fstream>

#include "engine/data/words.h"
#include "game/backend/client/account.h"
#include "game/backend/client/call.h"

namespace HaldorSdk {
namespace {

// "200#" and the code of the archive, or another number.
Res_UploadArchive ReadUploadLine(const std::string& line) {
  Log("### UploadArchive res:" + line);
  // Without a '#', mark is npos and the whole line is read as the number, so "500" gives code 500.
  const size_t mark = line.find('#');
  const auto code = engine::ReadNumber<int>(line.substr(0, mark));
  Res_UploadArchive reply;
  // A line that does not start with a number counts as code 100, and so does a 200 without a '#',
  // since the caller would have no archive code to use.
  reply.code = code.value_or(Constants::code_100);
  if (reply.code != Constants::code_200) return reply;
  if (mark == line.npos) {
    reply.code = Constants::code_100;
  } else {
    // In "200#AB12#x" mark is 3 and the next '#' is at 8, so 8 - 3 - 1 = 4 characters are taken:
    // "AB12". Without a second '#' the count is huge and substr stops at the end of the line.
    reply.uploadCode = line.substr(mark + 1, line.find('#', mark + 1) - mark - 1);
  }
  return reply;
}

// Empty both when the header is missing and when it holds no number. The name is in lower case
// because HttpReply stores its names that way.
std::optional<int32_t> CodeOf(const HttpReply& reply) {
  auto header = reply.headers.find("code");
  return header == reply.headers.end() ? std::nullopt : engine::ReadNumber<int>(header->second);
}

// Writes beside the old file, which it replaces when all has come.
class Download {
 public:
  explicit Download(const std::string& path) : path_(path), part_(path + ".part") {}
  // After a successful Keep the part file has its new name and there is nothing to remove;
  // otherwise this drops what had come so far.
  ~Download() {
    std::error_code ignored;
    std::filesystem::remove(part_, ignored);
  }
  bool Take(std::string_view piece) {
    // Opened with the first piece, so a reply that brings no archive leaves no part file behind.
    if (!file_.is_open()) file_.open(part_, std::ios::binary | std::ios::trunc);
    return static_cast<bool>(file_.write(piece.data(), static_cast<std::streamsize>(piece.size())));
  }
  bool Keep() {
    std::error_code error;
    // Take("") opens the file if no piece came, so an empty archive still gives a file to rename.
    // The flush comes before the rename, so that a failed write shows while the old file is still
    // in place.
    if (!Take("") || !file_.flush()) return false;
    std::filesystem::rename(part_, path_, error);
    return !error;
  }

 private:
  std::string path_, part_;
  std::ofstream file_;
};

}  // namespace

Pending<Res_UploadArchive> UploadArchive(const std::string& userId, const std::string& filePath,
                                         const std::string& fileName, const std::string& uploadCode) {
  engine::Promise<Res_UploadArchive> promise;
  const bool sent = HttpTools::Upload_Request(
      Settings().requestUrl + "v1/uploadArchive", filePath, fileName, userId, Settings().projectId, uploadCode,
      [promise](const std::string& line) { promise.Finish(ReadUploadLine(line)); });
  if (!sent) promise.Fail("there is no file " + filePath + fileName);
  return promise.GetPending();
}

Pending<Res_DownloadArchive> DownloadArchive(const std::string& userId, const std::string& downloadPath,
                                             const std::string& fileName) {
  engine::Promise<Res_DownloadArchive> promise;
  // Shared by both callbacks; the part file is cleared away when the last of them lets go.
  auto download = std::make_shared<Download>(downloadPath + fileName);
  HttpTools::Download_Archive(
      Settings().requestUrl + "v1/downloadArchive", {{"projectId", Settings().projectId}, {"userId", userId}},
      [download](const HttpReply& reply, std::string_view piece) {
        // The body of a reply with another code is passed over but not refused, so that the
        // exchange runs to its end and its code reaches the caller.
        return CodeOf(reply) != Constants::code_200 || download->Take(piece);
      },
      [download, promise](const HttpReply& reply) {
        const auto code = CodeOf(reply);
        std::string error = reply.error;
        // Each check runs only while error is empty, so the first reason is the one reported, and
        // Keep is reached only for code 200.
        if (error.empty() && !code) error = "the answer has no code";
        if (error.empty() && code == Constants::code_200 && !download->Keep()) error = "the file cannot be written";
        if (!error.empty()) {
          Log("### DownloadArchive " + error);
          return promise.Fail(error);
        }
        Res_DownloadArchive record;
        record.code = *code;
        if (code == Constants::code_200) {
          Log("### Download archive success.");
          auto upload_code = reply.headers.find("uploadcode");
          if (upload_code != reply.headers.end()) record.uploadCode = upload_code->second;
        }
        promise.Finish(record);
      });
  return promise.GetPending();
}

}  // namespace HaldorSdk
