#pragma once

#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <utility>

namespace ui {

/// A function that opens a panel of another family, which is a folder of screens/. The family with the panel sets it;
/// callers with a button for it check first whether it is set:
///     if (canvas.to<ui::ways::Politics>().OpenAlliancePanel) row.add("alliance", …);
/// A call has no effect if it isn't set.
template <class... Args> class Way {
public:
    template <class F> Way& operator=(F&& open)
    {
        m_open = std::forward<F>(open);
        return *this;
    }
    explicit operator bool() const { return bool(m_open); }
    void operator()(Args... args) const
    {
        if (m_open) m_open(std::forward<Args>(args)...);
    }

private:
    std::function<void(Args...)> m_open;
};

/// The ways of all families, with a struct for each: ui/ways/Profile.h and the other files here. A caller only includes
/// the one that it needs.
class Ways {
public:
    template <class Family> Family& to()
    {
        std::shared_ptr<void>& family = m_families[typeid(Family)];
        if (!family) family = std::make_shared<Family>();
        return *static_cast<Family*>(family.get());
    }

private:
    std::unordered_map<std::type_index, std::shared_ptr<void>> m_families;
};

}
