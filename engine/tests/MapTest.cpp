#include "base/Files.h"
#include "base/Find.h"
#include "engine/map/MapCanvas.h"
#include "engine/map/MapKeys.h"
#include "engine/map/Numerals.h"
#include "engine/tests/Fingers.h"
#include "engine/tests/WaitFor.h"

#include <QDir>
#include <QPainter>
#include <QProcess>
#include <QQuickWindow>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

#include <gmock/gmock.h>

#include <cmath>

using namespace engine;
using testing::ElementsAre;

namespace {

const QRectF kEverywhere(-5000, -5000, 10'000, 10'000);

PicturePtr pictureNamed(const char* name)
{
    return std::make_shared<const Picture>(Picture{.name = name, .box = QRectF(-10, 0, 20, 20)});
}

std::vector<std::string> names(const std::vector<const Look*>& looks)
{
    return partOfEach(looks, [](const Look* look) { return look->picture->name.toStdString(); });
}

double distance(QPointF a, QPointF b) { return (a - b).manhattanLength(); }

struct MapTest : testing::Test {
    // Packs a 3 x 3 house (a wall over its whole plot, transparent above) and a 1 x 1 post. Each pixel of the wall has
    // a colour of its own, which contains its position.
    static void SetUpTestSuite()
    {
        folder = std::make_unique<QTemporaryDir>();
        QDir(folder->path()).mkdir("Town");
        QImage house(256, 256, QImage::Format_ARGB32);
        QImage post(64, 64, QImage::Format_ARGB32);
        house.fill(Qt::transparent);
        post.fill(Qt::transparent);
        for (int y = 120; y < 256; ++y)
            for (int x = 0; x < 192; ++x) house.setPixel(x, y, qRgb(x, y, 90));
        QPainter(&post).fillRect(28, 10, 8, 54, Qt::red);
        house.save(folder->filePath("Town/house.png"));
        post.save(folder->filePath("Town/post.png"));
        ASSERT_TRUE(save(folder->filePath("Town/sprites.json").toStdString(),
                         bytesOf(R"({"house": {"size": 3, "pivot": [32, 224], "points": {"SmokePoint": [88, 79]}},
                                     "*": {"size": 1, "pivot": [32, 64]}})")));
        ASSERT_EQ(QProcess::execute(PACKER, {folder->filePath("town.json"), folder->filePath("Town")}), 0);
    }
    static void TearDownTestSuite() { folder.reset(); }

    MapTest() { EXPECT_TRUE(sheets.load(folder->filePath("town.json"))); }

    static std::unique_ptr<QTemporaryDir> folder;
    SpriteSheets sheets;
};
std::unique_ptr<QTemporaryDir> MapTest::folder;

TEST_F(MapTest, createsOnePlaceholderForEachMissingPicture)
{
    const PicturePtr placeholder = sheets.find("Town", "temple_4x4");
    EXPECT_EQ(placeholder->box.size(), QSizeF(256, 128));
    EXPECT_EQ(sheets.find("Town", "temple_4x4"), placeholder);
    EXPECT_EQ(sheets.find("Town", "house")->points["SmokePoint"], QPointF(88, 79));
}

TEST_F(MapTest, footprintsCoverExactlyTheirTiles)
{
    for (int size = 1; size <= 9; ++size)  // anchored at the leftmost tile: smallest x, largest y
        for (int x = -2; x < size + 2; ++x)
            for (int y = -size - 1; y < 3; ++y) {
                const QPointF centre(32 * (x - y), -16 * (x + y) + 16);
                ASSERT_EQ(footprint(size).containsPoint(centre, Qt::OddEvenFill),
                          x >= 0 && x < size && y <= 0 && y > -size);
            }
}

TEST_F(MapTest, spritesAreOrderedByDepth)
{
    MapScene scene(sheets);
    Sprite far = scene.add(pictureNamed("far"), {0, 0}, 10);
    Sprite near = scene.add(pictureNamed("near"), {0, 0}, -10);
    Sprite right = scene.add(pictureNamed("right"), {5, 0}, 0);
    Sprite left = scene.add(pictureNamed("left"), {-5, 0}, 0);
    EXPECT_THAT(names(scene.findVisible(kEverywhere)), ElementsAre("far", "left", "right", "near"));
    near.place({0, 0}, 20);
    right.setGroup(3);
    EXPECT_THAT(names(scene.findVisible(kEverywhere)), ElementsAre("near", "far", "left", "right"));
    scene.setGroupVisible(3, false);
    far = {};
    EXPECT_THAT(names(scene.findVisible(kEverywhere)), ElementsAre("near", "left"));
    Sprite again = scene.add(pictureNamed("again"), {0, 0}, 5);  // uses the memory of the deleted sprite
    EXPECT_THAT(names(scene.findVisible(kEverywhere)), ElementsAre("near", "again", "left"));
    EXPECT_THAT(names(scene.findVisible({1000, 0, 10, 10})), testing::IsEmpty());
}

TEST_F(MapTest, onlyVisibleChangesRequestAFrame)
{
    MapScene scene(sheets);
    int numRequests = 0;
    scene.changed = [&] { ++numRequests; };
    Sprite house = scene.add(sheets.find("Town", "house"), {0, 0}, 0);
    const auto countRequests = [&](auto change) {
        scene.findVisible({0, 0, 100, 100});
        numRequests = 0;
        change();
        change();  // the frame has been requested already
        return numRequests;
    };
    EXPECT_EQ(countRequests([&] { house.setTint(Qt::red); }), 1);
    EXPECT_EQ(countRequests([&] { house.setTint(Qt::red); }), 0);
    EXPECT_EQ(countRequests([&] { house.place({2000, 0}, 0); }), 1);  // it leaves a gap
    EXPECT_EQ(countRequests([&] {
                  house.place({3000, 0}, 0);
                  house.setGrey(true);
              }),
              0);
    EXPECT_EQ(countRequests([&] { house.place({20, 0}, 0); }), 1);
    EXPECT_EQ(countRequests([&] { house = {}; }), 1);
}

TEST_F(MapTest, animationsFollowTheClock)
{
    MapScene scene(sheets);
    const PicturePtr house = sheets.find("Town", "house");
    const PicturePtr post = sheets.find("Town", "post");
    Sprite sprite = scene.add(nullptr, {}, 0);
    sprite.play({house, post}, 10);
    EXPECT_NEAR(scene.advance(0.13), 0.07, 1e-6);
    EXPECT_EQ(sprite.look().picture, post);
    scene.advance(0.1);
    EXPECT_EQ(sprite.look().picture, house);
}

TEST_F(MapTest, picksFromFrontToBackUnderEveryCamera)
{
    using By = MapScene::By;
    constexpr quint64 kHouse = 1;
    constexpr quint64 kPost = 2;
    const struct {
        const char* place;
        QPointF offset;  // from the house's pivot on the screen, with y up
        By by;
        std::vector<quint64> found;
    } cases[] = {
        {"the post before the wall", {64, 20}, By::Pixel, {kPost, kHouse}},
        {"the wall beside the post", {50, 20}, By::Pixel, {kHouse}},
        {"above the wall", {64, 110}, By::Pixel, {}},
        {"the wall outside the tiles", {-30, -30}, By::Pixel, {kHouse}},
        {"the wall outside the tiles", {-30, -30}, By::Ground, {}},
        {"the wall outside the tiles", {-30, -30}, By::Either, {kHouse}},
        {"the tiles of both", {90, 16}, By::Ground, {kPost, kHouse}},
    };
    constexpr double kZoom = 2;
    for (const double fov : {0.0, 38.0})
        for (const double yaw : {0.0, 135.0}) {
            MapCamera camera;
            camera.fov = fov;
            camera.setScreen({800, 600});
            camera.jumpTo({{0, 0}, kZoom, yaw, yaw ? 45.0 : 90.0});
            MapScene scene(sheets);
            const Sprite house = scene.add(sheets.find("Town", "house"), {0, 0}, 0, kHouse);
            const QPointF beside = camera.right().toPointF() * 64;
            const Sprite post = scene.add(sheets.find("Town", "post"), beside, -10, kPost);
            for (const auto& [place, offset, by, found] : cases) {
                const QPointF pixel(400 + kZoom * offset.x(), 300 - kZoom * offset.y());
                EXPECT_EQ(scene.pick(camera, pixel, by), found) << place << ", yaw " << yaw;
            }
        }
}

TEST_F(MapTest, numeralsLeaveOutOtherCharacters)
{
    const Numerals numerals{QFont()};
    MapLayer layer;
    numerals.write(layer, {0, 0, 0}, {0, 0}, 10, "-1.2/");
    EXPECT_EQ(layer.corners.size(), 3 * 4u);
}

struct View {
    const char* name;
    double fov;
    double yaw;
    double tilt;
};
constexpr View kViews[] = {
    {"city", 0, 0, 90},         {"battle", 0, 135, 45},      {"battle, turning", 0, 20, 45},
    {"empire, far", 38, 0, 74}, {"empire, near", 38, 0, 48},
};

TEST(MapCamera, convertsBetweenGroundAndScreenAndZoomsAroundAPixel)
{
    constexpr double kZoom = 40;
    for (const View& view : kViews) {
        SCOPED_TRACE(view.name);
        MapCamera camera;
        camera.fov = view.fov;
        camera.setScreen({1920, 1080});
        camera.jumpTo({{30, 20}, kZoom, view.yaw, view.tilt});
        for (const QPointF pixel : {QPointF(960, 540), QPointF(0, 0), QPointF(1900, 1000), QPointF(100, 900)})
            // Up to a pixel apart, since the city is moved to whole pixels
            EXPECT_LT(distance(camera.toScreen(camera.toGround(pixel)), pixel), 1.01);
        EXPECT_LT(distance(camera.toGround({960, 540}), {30, 20}), 1e-6);

        const QPointF pixel(1500, 300);
        const QPointF before = camera.toGround(pixel);
        camera.zoomBy(1.5, pixel);
        while (camera.advance(0.016)) ASSERT_LT(distance(camera.toGround(pixel), before) * camera.pose().zoom, 0.5);
        EXPECT_LT(distance(camera.toGround(pixel), before), 0.01);
        EXPECT_DOUBLE_EQ(camera.pose().zoom, 1.5 * kZoom);
    }
}

TEST(MapCamera, staysWithinItsBounds)
{
    MapCamera camera;
    camera.setScreen({800, 600});
    camera.bounds = QRectF(-2000, -2000, 4000, 4000);
    camera.nearest = 2;
    camera.farthest = 0.1;
    camera.holdsEdges = true;
    camera.jumpTo({{100, 50}, 1});
    camera.fling({-90'000, 0});
    while (camera.advance(0.016)) {}
    EXPECT_DOUBLE_EQ(camera.pose().target.x(), 2000 - 800 / 2) << "half a screen from the edge";
    camera.zoomAtOnce(1000, {0, 0});
    EXPECT_EQ(camera.pose().zoom, 2);
    camera.zoomAtOnce(0.0001, {0, 0});
    EXPECT_EQ(camera.pose().target, QPointF(0, 0));  // the screen is wider than the map, which is centred
    camera.holdsEdges = false;
    camera.drag({0, 0}, {1e6, 0});
    EXPECT_DOUBLE_EQ(camera.pose().target.x(), -2000);
}

TEST(MapCamera, keepsADiamondInView)
{
    MapCamera camera;
    camera.setScreen({800, 600});
    camera.bounds = camera.diamond = QRectF(-4000, -2000, 8000, 4000);
    camera.holdsEdges = true;
    camera.jumpTo({{0, 0}, 1});
    for (int drags = 0; drags < 8; ++drags) camera.drag({0, 600}, {800, 0});  // towards the lower left corner
    const QPointF upperRight = camera.toGround({800, 0});
    EXPECT_LT(std::abs(upperRight.x()) / 4000 + std::abs(upperRight.y()) / 2000, 1) << "some land stays on the screen";
    camera.jumpTo({{-3600, 0}, 1});  // half a screen from the left corner
    EXPECT_EQ(camera.pose().target, QPointF(-3600, 0)) << "each corner of the land can be reached";
}

struct Window : QQuickWindow {
    explicit Window(QSize size)
    {
        resize(size);
        canvas.setSize(size);
    }
    bool appears()
    {
        show();
        return waitFor([this] { return isExposed(); });
    }
    MapCanvas canvas{contentItem()};
};

TEST_F(MapTest, canvasFollowsMouseAndFingers)
{
    Window window({800, 600});
    MapCanvas& canvas = window.canvas;
    std::vector<QPointF> taps;
    QObject::connect(&canvas, &MapCanvas::tapped,
                     [&](QPointF pixel) { taps.push_back(canvas.camera().toGround(pixel)); });
    MapPin* pin = canvas.pin({0, 0});
    ASSERT_TRUE(window.appears());

    QTest::mouseClick(&window, Qt::LeftButton, {}, {410, 290});
    EXPECT_THAT(taps, ElementsAre(QPointF(10, 10)));
    QTest::mousePress(&window, Qt::LeftButton, {}, {400, 300});
    QTest::mouseMove(&window, {440, 300});
    QTest::mouseMove(&window, {500, 330});
    // The mouse rested before its button was released, so the map isn't flung.
    QTest::mouseRelease(&window, Qt::LeftButton, {}, {500, 330}, 100);
    EXPECT_EQ(taps.size(), 1u);
    EXPECT_EQ(canvas.camera().toScreen(QPointF(0, 0)), QPointF(500, 330));
    EXPECT_TRUE(waitFor([&] { return pin->mapToScene({}) == QPointF(500, 330); }));
    pin->moveTo({50, 20});
    EXPECT_TRUE(waitFor([&] { return pin->mapToScene({}) == QPointF(550, 310); }));

    QTest::touchEvent(&window, fingers()).press(1, {450, 330}, &window).press(2, {550, 330}, &window);
    QTest::touchEvent(&window, fingers()).move(1, {400, 330}, &window).move(2, {600, 330}, &window);
    QTest::touchEvent(&window, fingers()).release(1, {400, 330}, &window).release(2, {600, 330}, &window);
    EXPECT_EQ(canvas.camera().pose().zoom, 2.0);
    EXPECT_EQ(canvas.camera().toScreen(QPointF(0, 0)), QPointF(500, 330));
    QTest::touchEvent(&window, fingers()).press(1, {400, 330}, &window).press(2, {600, 330}, &window);
    QTest::touchEvent(&window, fingers()).release(1, {400, 330}, &window).release(2, {600, 330}, &window);
    EXPECT_EQ(taps.size(), 1u) << "a touch of two fingers isn't a tap, even if neither moves";

    canvas.takesDrag = [](QPointF pixel) { return pixel.x() < 100; };  // an object is dragged instead of the map
    QSignalSpy dropped(&canvas, &MapCanvas::dropped);
    QTest::mousePress(&window, Qt::LeftButton, {}, {50, 300});
    QTest::mouseMove(&window, {250, 300});
    QTest::mouseRelease(&window, Qt::LeftButton, {}, {300, 300});
    ASSERT_EQ(dropped.size(), 1);
    EXPECT_EQ(dropped[0][0].toPointF(), QPointF(300, 300));
    EXPECT_EQ(canvas.camera().toScreen(QPointF(0, 0)), QPointF(500, 330));

    QSignalSpy cancelled(&canvas, &MapCanvas::dragCancelled);
    QTest::touchEvent(&window, fingers()).press(1, {50, 330}, &window);
    QTest::touchEvent(&window, fingers()).move(1, {50, 330}, &window).press(2, {150, 330}, &window);
    QTest::touchEvent(&window, fingers()).move(1, {75, 330}, &window).move(2, {125, 330}, &window);
    QTest::touchEvent(&window, fingers()).release(1, {75, 330}, &window).release(2, {125, 330}, &window);
    EXPECT_EQ(canvas.camera().pose().zoom, 1.0) << "two fingers zoom, even if the first one lies on the object";
    EXPECT_EQ(cancelled.size(), 1);

    const Pose pose = canvas.camera().pose();
    QTest::mousePress(&window, Qt::LeftButton, {}, {50, 300});
    QTest::mouseMove(&window, {250, 300});
    canvas.cancelDrag();
    QTest::mouseMove(&window, {300, 300});
    QTest::mouseRelease(&window, Qt::LeftButton, {}, {300, 300});
    EXPECT_EQ(cancelled.size(), 2);
    EXPECT_EQ(canvas.camera().pose(), pose);
    EXPECT_EQ(dropped.size(), 1);
    EXPECT_EQ(taps.size(), 1u);
}

/// The system takes touches over for its own gestures.
TEST_F(MapTest, cancelledTouchesEndTheDrag)
{
    Window window({800, 600});
    MapCanvas& canvas = window.canvas;
    ASSERT_TRUE(window.appears());
    canvas.takesDrag = [](QPointF pixel) { return pixel.x() < 100; };
    QSignalSpy dropped(&canvas, &MapCanvas::dropped);
    QSignalSpy cancelled(&canvas, &MapCanvas::dragCancelled);
    QSignalSpy tapped(&canvas, &MapCanvas::tapped);
    QTest::touchEvent(&window, fingers()).press(1, {50, 330}, &window);
    QTest::touchEvent(&window, fingers()).move(1, {250, 330}, &window);
    QTouchEvent cancel(QEvent::TouchCancel, fingers());
    QCoreApplication::sendEvent(&window, &cancel);
    EXPECT_EQ(cancelled.size(), 1);
    QTest::touchEvent(&window, fingers()).press(1, {600, 330}, &window);
    QTest::touchEvent(&window, fingers()).release(1, {600, 330}, &window);
    EXPECT_EQ(dropped.size(), 0);
    EXPECT_EQ(tapped.size(), 1);
}

TEST_F(MapTest, heldKeysAreReleasedWhenTheWindowBecomesInactive)
{
    Window window({800, 600});
    const MapCamera& camera = window.canvas.camera();
    new MapKeys(window.canvas);  // deleted with the canvas
    ASSERT_TRUE(window.appears());
    // Sent directly, since there is no window manager that would send keys
    QKeyEvent press(QEvent::KeyPress, Qt::Key_D, Qt::NoModifier);
    QCoreApplication::sendEvent(window.contentItem(), &press);
    ASSERT_TRUE(waitFor([&] { return camera.wanted().target.x() > 50; }));
    Q_EMIT window.activeChanged();  // the key is released in another window
    const QPointF target = camera.wanted().target;
    QTest::qWait(100);
    EXPECT_EQ(camera.wanted().target, target);
}

TEST_F(MapTest, aHeldKeyMovesTheMapOnAfterTheOppositeKey)
{
    Window window({800, 600});
    const MapCamera& camera = window.canvas.camera();
    new MapKeys(window.canvas);  // deleted with the canvas
    ASSERT_TRUE(window.appears());
    const auto send = [&](QEvent::Type type, int key) {
        QKeyEvent event(type, key, Qt::NoModifier);
        QCoreApplication::sendEvent(window.contentItem(), &event);
    };
    send(QEvent::KeyPress, Qt::Key_D);
    send(QEvent::KeyPress, Qt::Key_A);
    QTest::qWait(100);  // the map stops
    const double x = camera.wanted().target.x();
    send(QEvent::KeyRelease, Qt::Key_A);
    EXPECT_TRUE(waitFor([&] { return camera.wanted().target.x() > x; }));
}

TEST_F(MapTest, keysZoomToTheNextLevelOrToTheLimits)
{
    Window window({800, 600});
    MapCamera& camera = window.canvas.moveCamera();
    camera.farthest = 0.5;
    camera.nearest = 8;
    auto* keys = new MapKeys(window.canvas);  // deleted with the canvas
    keys->zoomLevels = [] { return std::vector{1.0, 4.0, 2.0}; };
    ASSERT_TRUE(window.appears());
    for (const auto& [key, zoom] : {std::pair(Qt::Key_Plus, 8.0),
                                    {Qt::Key_Z, 4.0},
                                    {Qt::Key_F, 2.0},
                                    {Qt::Key_X, 4.0},
                                    {Qt::Key_R, 4.0},
                                    {Qt::Key_Minus, 0.5}}) {
        QKeyEvent press(QEvent::KeyPress, key, Qt::NoModifier);
        QCoreApplication::sendEvent(window.contentItem(), &press);
        EXPECT_EQ(camera.wanted().zoom, zoom) << key;
    }
}

TEST_F(MapTest, drawsPicturesUnchangedAtZoomOneAndLayersInOrder)
{
    Window window({400, 400});
    MapLayer& ground = window.canvas.addLayer();
    ground.addOnGround({0, 0, 0}, 200, Shape::Fill, tint(Qt::blue));
    ++ground.edition;
    MapScene& scene = window.canvas.addScene(sheets);
    const Sprite house = scene.add(sheets.find("Town", "house"), {-64, 0}, 0);
    ASSERT_TRUE(window.appears());
    QImage seen = window.grabWindow();
    const QPoint pivot(200 - 64, 200);  // on the screen; in the picture it is at (32, 224)
    for (int y = 121; y < 255; ++y)
        for (int x = 1; x < 191; ++x)
            ASSERT_EQ(seen.pixel(pivot + QPoint(x - 32, y - 224)), qRgb(x, y, 90)) << x << " " << y;
    EXPECT_EQ(seen.pixelColor(200, 40), QColor(Qt::blue));

    MapLayer& mark = window.canvas.addLayer();
    mark.addFacingCamera({0, 0, 0}, 20, Shape::Disc, tint(Qt::red));
    ++mark.edition;
    seen = window.grabWindow();
    EXPECT_EQ(seen.pixelColor(200, 200), QColor(Qt::red));
    EXPECT_NE(seen.pixelColor(182, 182), QColor(Qt::red)) << "outside of the disc, in the corner of its box";
}

TEST_F(MapTest, keepsPicturesWhoseFileIsReplaced)
{
    const QString index = folder->filePath("replaced.json");
    ASSERT_EQ(QProcess::execute(PACKER, {index, folder->filePath("Town")}), 0);
    SpriteSheets early;
    ASSERT_TRUE(early.load(index));
    QDir(folder->path()).mkdir("Later");
    QImage(300, 300, QImage::Format_RGB32).save(folder->filePath("Later/forum.png"));
    ASSERT_TRUE(
        save(folder->filePath("Later/sprites.json").toStdString(), bytesOf(R"({"*": {"size": 4, "pivot": [0, 0]}})")));
    ASSERT_EQ(QProcess::execute(PACKER, {index, folder->filePath("Later")}), 0);

    Window window({400, 400});
    MapScene& scene = window.canvas.addScene(early);
    const Sprite house = scene.add(early.find("Town", "house"), {-64, 0}, 0);
    ASSERT_TRUE(window.appears());
    const QPoint fromPivot(20, -20);
    const QRgb colour = qRgb(32 + 20, 224 - 20, 90);  // the house's pivot is at (32, 224)
    EXPECT_EQ(window.grabWindow().pixel(QPoint(200 - 64, 200) + fromPivot), colour);
}

TEST_F(MapTest, drawsColourNumbersLikeTheirColours)
{
    QImage numbers(32, 32, QImage::Format_Grayscale8);
    QImage palette(256, 2, QImage::Format_ARGB32);
    QImage colours(32, 32, palette.format());
    for (int i = 0; i < 256; ++i) {
        palette.setPixel(i, 0, qRgb(9, 9, 9));
        palette.setPixel(i, 1, qRgba(i, 255 - i, 40, i));
    }
    for (int y = 0; y < 32; ++y)
        for (int x = 0; x < 32; ++x) {
            const int number = (x * 37 + y * 59) % 256;  // very different from its neighbours
            numbers.scanLine(y)[x] = uchar(number);
            colours.setPixel(x, y, palette.pixel(number, 1));
        }
    Window window({200, 200});
    const auto texture = std::make_shared<Texture>(Texture{[&] { return colours; }});
    texture->hasSmallerCopies = false;  // like pages of colour numbers
    MapLayer& layer = window.canvas.addLayer(std::make_shared<Textures>(1, texture));
    // The number is the index of the texture, or if it has a palette, the palette's row.
    const auto draw = [&](quint32 textureOrRow) {
        layer.clear();
        addPicture(layer, cutOut({0, 0, 32, 32}, {16, 16}, 1, {32, 32}, textureOrRow), {0, 0, 0});
        window.canvas.moveCamera().jumpTo({{0, 0}, 4.3});
        return window.grabWindow();
    };
    ASSERT_TRUE(window.appears());
    const QImage wanted = draw(0);
    texture->load = [&] { return Pixels(numbers, palette); };
    ++texture->edition;
    const QImage seen = draw(1);
    EXPECT_NE(wanted.pixel(100, 100), wanted.pixel(110, 100)) << "the picture has several colours";
    for (int y = 0; y < 200; ++y)
        for (int x = 0; x < 200; ++x) {
            const QColor expected = wanted.pixelColor(x, y);
            const QColor actual = seen.pixelColor(x, y);
            ASSERT_LE(std::abs(expected.red() - actual.red()) + std::abs(expected.green() - actual.green()), 4)
                << x << " " << y;
        }
}

TEST_F(MapTest, partialRedrawsLookLikeCompleteOnes)
{
    Window window({700, 500});
    MapCanvas& canvas = window.canvas;
    canvas.moveCamera().jumpTo({{0, 0}, 1});
    MapLayer& ground = canvas.addLayer();
    for (int x = -20; x < 20; ++x)
        ground.addOnGround({x * 50.0f, 0, 0}, {25, 0, 0}, {0, 800, 0}, Shape::Fill,
                           tint(QColor::fromHsv((x + 20) * 8, 200, 90)));
    MapScene& scene = canvas.addScene(sheets);
    std::vector<Sprite> houses;
    for (int i = 0; i < 40; ++i)
        houses.push_back(scene.add(sheets.find("Town", i % 3 ? "house" : "post"),
                                   {i % 8 * 90.0 - 350, i / 8 * 80.0 - 200}, float(-i / 8)));
    MapLayer& smoke = canvas.addLayer();
    // So that the window can lose its textures, as if the graphics card was reset
    window.setPersistentGraphics(false);
    window.setPersistentSceneGraph(false);
    ASSERT_TRUE(window.appears());

    const struct {
        const char* step;
        std::function<void()> change;
    } steps[] = {
        {"nothing", [] {}},
        {"a house moves behind others",
         [&] {
             houses[12].place({31.5, 17.25}, -1.5);
         }},
        {"tint and grey",
         [&] {
             houses[3].setTint(Qt::red);
             houses[20].setGrey(true);
         }},
        {"smoke rises",
         [&] {
             smoke.clear();
             smoke.addFacingCamera({63, 1, 0}, 9, Shape::Puff, tint(Qt::white, 0.7));
         }},
        {"panned",
         [&] {
             canvas.moveCamera().jumpTo({{-137, 91}, 1});
         }},
        {"panned back, without one of the houses",
         [&] {
             houses[5] = {};
             canvas.moveCamera().jumpTo({{11, -3}, 1});
         }},
        {"far away and back",
         [&] {
             canvas.moveCamera().jumpTo({{8990, 20}, 1});
             window.grabWindow();
             canvas.moveCamera().jumpTo({{11, -3}, 1});
         }},
        {"zoomed",
         [&] {
             canvas.moveCamera().jumpTo({{0, 0}, 0.73});
         }},
        {"a layer fades", [&] { scene.opacity = 0.4; }},
        {"the graphics card was reset",
         [&] {
             window.hide();
             window.releaseResources();
             window.appears();
         }},
        {"a larger window",
         [&] {
             window.resize(900, 610);
             canvas.setSize({900, 610});
         }},
        {"tilted",
         [&] {
             canvas.moveCamera().jumpTo({{5, 5}, 1, 30, 50});
         }},
        {"the smoke disappears", [&] { smoke.clear(); }},
        {"in perspective", [&] { canvas.moveCamera().fov = 38; }},
    };
    for (const auto& [step, change] : steps) {
        change();
        canvas.update();
        const QImage inPart = window.grabWindow();
        canvas.setOpen(false);
        window.grabWindow();  // frees the old picture
        canvas.setOpen(true);
        EXPECT_EQ(inPart, window.grabWindow()) << step;
    }
}

}
