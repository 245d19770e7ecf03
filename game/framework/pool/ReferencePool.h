#pragma once
#include <memory>
#include <typeindex>
#include <vector>

/// Something that is used for a short while and used again. `Clear` makes it as good as new.
class IReference {
public:
    virtual ~IReference() = default;
    virtual void Clear() = 0;
};

struct ReferencePoolInfo {
    std::type_index Type;
    int UnusedReferenceCount = 0;
    int UsingReferenceCount = 0;
    int AcquireReferenceCount = 0;
    int ReleaseReferenceCount = 0;
    int AddReferenceCount = 0;     // made
    int RemoveReferenceCount = 0;  // dropped while idle
};

/// Idle objects, one queue for each class; the one that has rested longest is used first. Any thread may use it.
class ReferencePool {
public:
    struct Return {
        void operator()(IReference* reference) const { Release(reference); }
    };

    /// What it answers goes back by itself.
    template <class T> static std::unique_ptr<T, Return> Acquire() {
        IReference* idle = Take(typeid(T));
        return std::unique_ptr<T, Return>(idle ? static_cast<T*>(idle) : new T());
    }
    static void Release(IReference* reference);
    static void ClearAll();

    // --- the game itself calls none of these ---
    template <class T> static void Add(int count) {
        while (count-- > 0) Put(typeid(T), new T());
    }
    template <class T> static void Remove(int count) { Drop(typeid(T), count); }
    template <class T> static void RemoveAll() { Drop(typeid(T), std::numeric_limits<int>::max()); }

    // The same for a class that is known only at run time; it has to be a `KnownType`.
    static std::unique_ptr<IReference, Return> Acquire(const std::type_info* referenceType);
    static void Add(const std::type_info* referenceType, int count);
    static void Remove(const std::type_info* referenceType, int count);
    static void RemoveAll(const std::type_info* referenceType);

    static int Count();  // of classes
    static std::vector<ReferencePoolInfo> GetAllReferencePoolInfos();
    /// Looks for classes that cannot be pooled and for objects that are released twice; slow, for tests.
    inline static bool EnableStrictCheck = false;

private:
    static IReference* Take(std::type_index type);
    static void Put(std::type_index type, IReference* made);
    static void Drop(std::type_index type, int count);
};

/// An object of the pool, in use.
template <class T> using Pooled = std::unique_ptr<T, ReferencePool::Return>;
