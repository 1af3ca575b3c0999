using System.Buffers;

namespace QV.Wire;

/// <summary>
/// Assigns consecutive numbers to distinct texts. Like a dictionary, but with pooled memory, since a configuration
/// contains several hundred thousand texts.
/// </summary>
internal sealed class TextTable : IDisposable
{
    private const int FirstRoom = 64;

    private string[] _texts = ArrayPool<string>.Shared.Rent(FirstRoom);

    /// <summary>A hash table with linear probing. Numbers count from 1; at least half of the slots stay free.</summary>
    private (int Hash, int Number)[] _places = RentPlaces(FirstRoom * 2);

    private int _mask = FirstRoom * 2 - 1;

    public int Count { get; private set; }

    /// <returns>Whether the text is new.</returns>
    public bool Add(string text, out int index)
    {
        var hash = text.GetHashCode();
        for (var at = hash & _mask; ; at = (at + 1) & _mask)
        {
            ref var place = ref _places[at];
            index = place.Number - 1;
            if (index < 0)
            {
                index = Count;
                place = (hash, ++Count);
                break;
            }
            if (place.Hash == hash && _texts[index] == text) return false;
        }
        if (index == _texts.Length) Grow();
        _texts[index] = text;
        if (Count > _mask / 2) Spread();
        return true;
    }

    public void Clear()
    {
        Array.Clear(_texts, 0, Count);
        Array.Clear(_places);
        Count = 0;
    }

    public void Dispose()
    {
        Clear();
        ArrayPool<string>.Shared.Return(_texts);
        ArrayPool<(int, int)>.Shared.Return(_places);
        (_texts, _places) = ([], []);
    }

    private void Grow()
    {
        var larger = ArrayPool<string>.Shared.Rent(_texts.Length * 2);
        _texts.CopyTo(larger, 0);
        ArrayPool<string>.Shared.Return(_texts, clearArray: true);
        _texts = larger;
    }

    private void Spread()
    {
        var previous = _places;
        _mask = _mask * 2 + 1;
        _places = RentPlaces(_mask + 1);
        foreach (var place in previous)
        {
            if (place.Number == 0) continue;
            var at = place.Hash & _mask;
            while (_places[at].Number != 0) at = (at + 1) & _mask;
            _places[at] = place;
        }
        ArrayPool<(int, int)>.Shared.Return(previous);
    }

    private static (int, int)[] RentPlaces(int count)
    {
        var places = ArrayPool<(int, int)>.Shared.Rent(count);
        Array.Clear(places);
        return places;
    }
}
