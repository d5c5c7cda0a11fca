// Provides all tests with Qt's application object, which windows and pictures need.
#include <QGuiApplication>

#include <gtest/gtest.h>

#include <memory>

namespace {

class Application : public testing::Environment {
    void SetUp() override { m_application = std::make_unique<QGuiApplication>(m_count, m_arguments); }
    void TearDown() override { m_application.reset(); }

    int m_count = 1;
    char m_name[6] = "tests";
    char* m_arguments[2] = {m_name, nullptr};
    std::unique_ptr<QGuiApplication> m_application;
};

const auto* const kApplication = testing::AddGlobalTestEnvironment(new Application);

}
