/*
 * Shows simple HTML pages over the running scene with the engine's own labels. The webPage
 * functions keep corner and size outside the page, so these may be set before it opens, and hand
 * everything else to the one open Page. There a text from the package or the network is cut into
 * paragraphs and laid out as labels, anew whenever the width or height changes. A tapped link is
 * not followed here but passed to Java as a full address.
 */
#include "shell/web_page.h"

#include "engine/core/text.h"
#include "engine/io/files.h"
#include "engine/io/http.h"
#include "engine/scene/stage.h"
#include "engine/text/label.h"
#include "engine/widgets/scroll.h"
#include "platform/java.h"
#include "shell/operator_pages.h"
#include "shell/page_text.h"
#include "support/layout.h"

#include <curl/curl.h>

#include <algorithm>
#include <limits>

using namespace eng;

namespace {

constexpr Color paper{250, 243, 226}, ink{62, 40, 22}, title{134, 42, 20}, linked{24, 84, 150};
constexpr float margin = 8, lineHeight = 1.3f;
constexpr int above = std::numeric_limits<int>::max(), first = std::numeric_limits<int>::min();

template <class... A> void tellJava(const char* method, const char* signature, const A&... arguments) {
  java::instance("com/component/impl/WebViewCtrl").call(method, signature, arguments...);
}

// The address of a link, as seen from the page that it stands on.
std::string absolute(const std::string& link, const std::string& page) {
  // A bare fragment means the page itself, which is how "try again" in the error text gets the
  // failed address.
  if (link.starts_with('#')) return page;
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
  constexpr int flags = CURLU_NON_SUPPORT_SCHEME | CURLU_URLENCODE;
  char* text = nullptr;
  // Setting a second address on the same handle resolves it against the first: on /help/a.html,
  // the link b.html becomes /help/b.html. When curl refuses either, the link is given back as it
  // stands.
  if (curl_url_set(url.get(), CURLUPART_URL, page.c_str(), flags) ||
      curl_url_set(url.get(), CURLUPART_URL, link.c_str(), flags) ||
      curl_url_get(url.get(), CURLUPART_URL, &text, flags))
    return link;
  const std::string address = text;
  curl_free(text);
  return address;
}

// Words are kept whole; Chinese and its neighbours may be parted anywhere.
std::string_view cutWord(std::string_view& text) {
  std::string_view rest = text;
  while (!rest.empty()) {
    const auto before = rest;
    const char32_t c = nextChar(rest);
    if (c == ' ' || c == '\n' || c >= 0x2E80) {
      // A line break must be a piece of its own, so one that follows other text is left for the
      // next call: "ab\ncd" gives "ab", "\n" and "cd". A space stays at the end of its word.
      if (c == '\n' && before.size() < text.size()) rest = before;
      break;
    }
  }
  const auto word = text.substr(0, text.size() - rest.size());
  text = rest;
  return word;
}

class Page : public Scroll {
public:
  Page() : Scroll({}) {
    direction = Vertical;
    // Being first and swallowing keeps touches on the page from reaching the scene below.
    takeTouches({.priority = first, .swallow = true});
    paper_ = put(this, shade(paper, 255, {}), {.z = -1});
    bar_ = put(this, shade(ink, 90, {}), {.z = 1});
    onScroll = {this, &Page::moveBar};
  }

  void load(const std::string& address) {
    // Set before anything is fetched, as loaded() drops replies whose tag is not this address.
    address_ = address;
    constexpr std::string_view packaged = "file:///android_asset/";
    if (address.starts_with(packaged)) {
      auto file = files::read("assets/" + address.substr(packaged.size()));
      http::Reply reply;
      reply.tag = address;
      reply.ok = file.has_value();
      reply.body = file.value_or("");
      // Takes the same way as a reply from the network, so a missing file shows the error text too
      // and Java hears that loading is done.
      return loaded(reply);
    }
    tell("<p>Loading…</p>");
    http::get(operatorPage(address), {this, &Page::loaded}, address);
  }

  void setFrame(Vec corner, Size size) { // in pixels of the surface, from its upper left
    const float scale = stage().viewScale();
    size = {size.w / scale, size.h / scale};
    const Vec at = stage().fromPixels(corner);
    // The stage counts upwards and places a node by its lower corner, while the corner given is
    // the upper one.
    setAt({at.x, at.y - size.h});
    // Merely moving the page must not lay it out again, since that scrolls back to the beginning.
    if (size == this->size()) return;
    setSize(size);
    paper_->setSize(size);
    layOut();
  }

  void ccTouchEnded(const Touch& touch) override {
    // Asked before the base class handles the end of the touch, so that the answer is about this
    // touch.
    const bool tapped = !isMoved();
    Scroll::ccTouchEnded(touch);
    if (!tapped) return;
    for (auto& [label, link] : links_)
      if (label->hit(touch.at))
        return tellJava("openWebView", "(Ljava/lang/String;)V", absolute(std::string(link), address_));
  }

private:
  void loaded(const http::Reply& reply) {
    if (reply.tag != address_) return; // the player has gone on to another page
    tell(reply.ok
             ? reply.body
             : "<h2>This page cannot be loaded</h2><p>Check the connection, then <a href=\"#\">try again</a>.</p>");
    tellJava("doLoadFinished", "()V");
  }

  void tell(std::string_view html) {
    paragraphs_ = readPage(html);
    layOut();
  }

  void layOut() {
    links_.clear();
    content()->clear();
    // The height is known only after writing, so the text runs down from 0 on a node that is then
    // lifted. If y ends at -500 and the margin is 8, the node goes to 508.
    auto* text = put(content(), make<Node>());
    float y = -D(margin);
    for (auto& paragraph : paragraphs_) y = write(paragraph, text, y);
    const float height = D(margin) - y;
    text->setAt({0, height});
    setContentSize({size().w, height});
    setOffset(minOffset());
  }

  // Below y; answers where the next paragraph begins.
  float write(const PageParagraph& paragraph, Node* on, float y) {
    // Headings of level 1 and 2 get 15 and 13, and from level 3 on the size of plain text, 11.
    const float fontSize = D(paragraph.heading ? std::max(17.f - 2 * paragraph.heading, 11.f) : 11);
    const float line = fontSize * lineHeight, left = D(margin + 12 * paragraph.indent), right = size().w - D(margin);
    if (paragraph.heading && on->count()) y -= line / 2;
    y -= line;
    if (!paragraph.mark.empty())
      put(on, eng::text(paragraph.mark, fontSize, {.color = title}), {.at = {left - D(4), y}, .anchor = {1, 0}});
    float x = left;
    for (auto& part : paragraph.parts) {
      const Style style{.font = part.bold || paragraph.heading ? "Helvetica-Bold" : "Helvetica",
                        .color = !part.link.empty()  ? linked
                                 : paragraph.heading ? title
                                                     : ink};
      std::string piece; // what stands on one line
      // A label has one style and one line, so the piece is written out at each line's end and at
      // the end of each part; x then moves on for the next part.
      const auto finish = [&] {
        if (piece.empty()) return;
        auto* label = put(on, eng::text(piece, fontSize, style), {.at = {x, y}, .anchor = {}});
        if (!part.link.empty()) links_.push_back({label, part.link});
        x += label->size().w;
        piece.clear();
      };
      for (std::string_view rest = part.text; !rest.empty();) {
        const auto word = cutWord(rest);
        const bool breaks = word == "\n";
        // Spaces at the end are not measured, so a word that just fits is not pushed down by the
        // space after it.
        const auto seen = word.substr(0, word.find_last_not_of(' ') + 1);
        if (breaks || x + measure(piece + std::string(seen), style.font, fontSize).w > right) {
          finish();
          // At the left edge a word that is too wide stays on this line; going down would only
          // leave an empty one.
          if (breaks || x > left) y -= line;
          x = left;
        }
        if (!breaks) piece += word;
      }
      finish();
    }
    return y - D(paragraph.heading ? 2 : 5);
  }

  void moveBar(Scroll*) {
    const float whole = contentSize().h, view = size().h;
    bar_->setVisible(whole > view);
    if (whole <= view) return;
    const float length = view * view / whole;
    bar_->setSize({D(2), length});
    // With a view of 300 and a content of 900 the bar is 100 long. At the beginning the offset is
    // -600, which puts it at 200, the upper end. The clamp holds it inside when the content is
    // pulled too far.
    bar_->setAt({size().w - D(3), std::clamp(-offset().y / whole * view, 0.f, view - length)});
  }

  std::string address_;
  std::vector<PageParagraph> paragraphs_;
  // The addresses are views, so layOut() empties this list before it writes the new paragraphs.
  std::vector<std::pair<Label*, std::string_view>> links_;
  Shade *paper_, *bar_;
};

Weak<Page> page;
Vec corner;
Size size;

void fit() {
  if (page) page->setFrame(corner, size);
}

} // namespace

void webPage::open() {
  if (page) return;
  // Without a running scene no page is made, and the other calls then only store the place or do
  // nothing.
  if (auto* scene = stage().running()) page = put(scene, make<Page>(), {.z = above});
  fit();
}

void webPage::load(const std::string& address) {
  if (page) page->load(address);
}

void webPage::place(int x, int y) {
  corner = {float(x), float(y)};
  fit();
}

void webPage::resize(int w, int h) {
  size = {float(w), float(h)};
  fit();
}

void webPage::fill() {
  // Place and size are kept in pixels of the surface, so the window is scaled up first. On 1000 by
  // 2000 pixels the page begins at 60, 200 and measures 880 by 1600, with equal borders on
  // opposite sides.
  const Size whole = stage().windowSize() * stage().viewScale();
  corner = {whole.w * .06f, whole.h * .1f};
  size = {whole.w * .88f, whole.h * .8f};
  fit();
}

void webPage::show(bool visible) {
  if (page) page->setVisible(visible);
}

void webPage::close() {
  // The strong reference keeps the page alive until remove() has returned.
  if (Ref<Page> old = page.get()) old->remove();
}
