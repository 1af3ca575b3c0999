/*
 * Reads and writes members of different numeric types in one common form, a Vector4, so that
 * animation code needn't know the type. Find asks FindMember for the member, and Make creates a
 * NumberPort<TOwner, TValue> for it, whose delegates replace reflection on later accesses. Both
 * lookups are cached by owner type and name in static dictionaries shared by all callers, and
 * failed lookups are cached as null too.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vantorial.Engine;

/// <summary>Fast access to a member that consists of up to four numbers. Booleans are converted to 0 and 1, rotations to quaternions.</summary>
internal abstract class NumberPort
{
    private static readonly ConcurrentDictionary<(Type, string), NumberPort?> Ports = new();
    /// <summary>
    /// Separate from the ports because stepped tracks also need members whose types have no port.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, string), MemberInfo?> Members = new();

    public abstract Type ValueType { get; }

    /// <summary>The number of components.</summary>
    public int Count => ValueType == typeof(Vector2) ? 2 : ValueType == typeof(Vector3) ? 3
        : ValueType == typeof(Vector4) || ValueType == typeof(Color) ? 4 : 1;

    public abstract Vector4 Get(object owner);
    public abstract void Set(object owner, Vector4 value);

    /// <summary>Returns the accessor for a member by its name in scene files, or null if it doesn't exist or isn't numeric.</summary>
    public static NumberPort? Find(Type owner, string name) => Ports.GetOrAdd((owner, name), static key => Make(key.Item1, key.Item2));

    /// <summary>Finds a member that scene files can set, or any other public one.</summary>
    public static MemberInfo? FindMember(Type owner, string name) => Members.GetOrAdd((owner, name), static key => SearchMember(key.Item1, key.Item2));

    private static MemberInfo? SearchMember(Type owner, string name)
    {
        // Goes from the actual type towards its bases, so a member of a derived class hides one of
        // the same name further up. Fits applies to properties and fields alike, as the "or" only
        // joins the two patterns.
        for (var type = owner; type is not null; type = type.BaseType)
            foreach (var member in TypeTable.DeclaredValues(type))
                if (member is PropertyInfo { CanWrite: true } or FieldInfo && Fits(member, name)) return member;
        return null;
    }

    public static Type TypeOf(MemberInfo member) => member is PropertyInfo property ? property.PropertyType : ((FieldInfo)member).FieldType;

    public static bool Holds(Type type) => Numbers.Contains(type);

    private static bool Fits(MemberInfo member, string name)
    {
        // A name given in the attribute is the only one accepted. Otherwise the member's own name
        // counts with its first letter in lower case: Color is found as "color", not as "Color".
        // The attribute also admits members that aren't public.
        var set = member.GetCustomAttribute<SetAttribute>();
        if (set?.Name is { } setName) return setName == name;
        var isPublic = member is FieldInfo { IsPublic: true } or PropertyInfo { SetMethod.IsPublic: true };
        return (set is not null || isPublic) && char.ToLowerInvariant(member.Name[0]) == name[0] && member.Name.AsSpan(1).SequenceEqual(name.AsSpan(1));
    }

    private static NumberPort? Make(Type owner, string name)
    {
        if (FindMember(owner, name) is not { } member) return null;
        // The type must be checked first, because the generic class would treat an unknown type as
        // a Vector4.
        return Holds(TypeOf(member)) ? (NumberPort)Activator.CreateInstance(typeof(NumberPort<,>).MakeGenericType(owner, TypeOf(member)), member)! : null;
    }

    /// <summary>
    /// Vector4, Color and Quaternion have no branch of their own in Get and Set and are
    /// reinterpreted as a Vector4. A type added here needs either its own branch or the same layout
    /// of four floats.
    /// </summary>
    private static readonly HashSet<Type> Numbers =
        [typeof(float), typeof(bool), typeof(int), typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Color), typeof(Quaternion)];
}

internal sealed class NumberPort<TOwner, TValue> : NumberPort where TOwner : class
{
    private readonly Func<TOwner, TValue> _get;
    private readonly Action<TOwner, TValue> _set;

    public NumberPort(MemberInfo member)
    {
        if (member is PropertyInfo property)
        {
            // Non-public accessors are included because a member with the Set attribute may have a
            // private setter.
            _get = property.GetGetMethod(nonPublic: true)!.CreateDelegate<Func<TOwner, TValue>>();
            _set = property.GetSetMethod(nonPublic: true)!.CreateDelegate<Action<TOwner, TValue>>();
            return;
        }
        // A field has no accessor methods to bind, so two small lambdas are compiled, one that
        // returns the field and one that assigns it.
        var owner = Expression.Parameter(typeof(TOwner));
        var value = Expression.Parameter(typeof(TValue));
        var field = Expression.Field(owner, (FieldInfo)member);
        _get = Expression.Lambda<Func<TOwner, TValue>>(field, owner).Compile();
        _set = Expression.Lambda<Action<TOwner, TValue>>(Expression.Assign(field, value), owner, value).Compile();
    }

    public override Type ValueType => typeof(TValue);

    public override Vector4 Get(object owner)
    {
        // This cast isn't checked at run time. The owner must be a TOwner, which holds if the port
        // was looked up with the owner's own type.
        var value = _get(Unsafe.As<TOwner>(owner));
        // The JIT compiler keeps only the branch for TValue.
        if (typeof(TValue) == typeof(float)) return new(Unsafe.As<TValue, float>(ref value), 0, 0, 0);
        if (typeof(TValue) == typeof(bool)) return new(Unsafe.As<TValue, bool>(ref value) ? 1 : 0, 0, 0, 0);
        if (typeof(TValue) == typeof(int)) return new(Unsafe.As<TValue, int>(ref value), 0, 0, 0);
        if (typeof(TValue) == typeof(Vector2)) return new(Unsafe.As<TValue, Vector2>(ref value), 0, 0);
        if (typeof(TValue) == typeof(Vector3)) return new(Unsafe.As<TValue, Vector3>(ref value), 0);
        return Unsafe.As<TValue, Vector4>(ref value);
    }

    public override void Set(object owner, Vector4 value)
    {
        TValue converted = default!;
        // A bool is true from 0.5 upwards. An int is rounded to the nearest number, and halves go
        // to the even one: 2.5 becomes 2, 3.5 becomes 4.
        if (typeof(TValue) == typeof(float)) Unsafe.As<TValue, float>(ref converted) = value.X;
        else if (typeof(TValue) == typeof(bool)) Unsafe.As<TValue, bool>(ref converted) = value.X >= 0.5f;
        else if (typeof(TValue) == typeof(int)) Unsafe.As<TValue, int>(ref converted) = (int)MathF.Round(value.X);
        else if (typeof(TValue) == typeof(Vector2)) Unsafe.As<TValue, Vector2>(ref converted) = new(value.X, value.Y);
        else if (typeof(TValue) == typeof(Vector3)) Unsafe.As<TValue, Vector3>(ref converted) = new(value.X, value.Y, value.Z);
        else Unsafe.As<TValue, Vector4>(ref converted) = value;
        _set(Unsafe.As<TOwner>(owner), converted);
    }
}
