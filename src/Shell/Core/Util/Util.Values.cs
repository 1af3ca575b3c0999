using Vantorial.Engine;

namespace QV;

/// <summary>Helpers for arrays, assignments and pairs.</summary>
public sealed partial class Util
{
    public static int IndexOf<T>(T[] array, T value) where T : notnull
    {
        for (var i = 0; i < array.Length; i++)
            if (value.Equals(array[i])) return i;
        return -1;
    }

    /// <returns>The new length.</returns>
    public static int ResizeAndAppend<T>(ref T[] array, T element)
    {
        Array.Resize(ref array, array.Length + 1);
        array[^1] = element;
        return array.Length;
    }

    public static void RemoveAndResize<T>(ref T[] array, T element) where T : notnull
    {
        if (IndexOf(array, element) is >= 0 and var at) array = [.. array[..at], .. array[(at + 1)..]];
    }

    /// <returns>Whether the value has changed.</returns>
    public static bool SetClass<T>(ref T? current, T? newValue) where T : class
    {
        if (Equals(current, newValue)) return false;
        current = newValue;
        return true;
    }

    public static bool SetStruct<T>(ref T current, T newValue) where T : struct
    {
        if (EqualityComparer<T>.Default.Equals(current, newValue)) return false;
        current = newValue;
        return true;
    }

    public static bool SetColor(ref Color current, Color newValue) => SetStruct(ref current, newValue);

    /// <summary>A pair that can be used as a dictionary key.</summary>
    public sealed class Tuple<T1, T2>(T1 item1, T2 item2) where T1 : notnull where T2 : notnull
    {
        public readonly T1 Item1 = item1;
        public readonly T2 Item2 = item2;

        public override bool Equals(object? other) => other is Tuple<T1, T2> pair && Item1.Equals(pair.Item1) && Item2.Equals(pair.Item2);

        public override int GetHashCode() => Item1.GetHashCode() ^ Item2.GetHashCode();

        public override string ToString() => $"Util.Tuple<{Item1}, {Item2}>";
    }
}
