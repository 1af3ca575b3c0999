using System.Numerics;
using System.Text;

namespace QV;

/// <summary>
/// A set of board tiles, for boards with up to 128 tiles. Bit i is the tile x + columns * y, with row 0 at the bottom.
/// Masks are clipped at the edges of the board.
/// </summary>
public readonly struct BitField128 : IEquatable<BitField128>
{
    public const int Capacity = 128;

    private const int Half = Capacity / 2;

    // With one integer of 128 bits, the methods of the battle could not be compiled ahead of time.
    private readonly ulong _low, _high;

    private BitField128(ulong low, ulong high) => (_low, _high) = (low, high);

    public BitField128(int a, int b, int c, int d) : this((ulong)(uint)b << 32 | (uint)a, (ulong)(uint)d << 32 | (uint)c) { }

    public bool IsEmpty => (_low | _high) == 0;

    /// <summary>Returns the bits as four integers, lowest tiles first.</summary>
    public void Encode(out int a, out int b, out int c, out int d)
    {
        a = (int)(uint)_low;
        b = (int)(uint)(_low >> 32);
        c = (int)(uint)_high;
        d = (int)(uint)(_high >> 32);
    }

    public static BitField128 operator &(BitField128 x, BitField128 y) => new(x._low & y._low, x._high & y._high);
    public static BitField128 operator |(BitField128 x, BitField128 y) => new(x._low | y._low, x._high | y._high);
    public static BitField128 operator ^(BitField128 x, BitField128 y) => new(x._low ^ y._low, x._high ^ y._high);

    /// <summary>The result includes bits outside of the board.</summary>
    public static BitField128 operator ~(BitField128 x) => new(~x._low, ~x._high);

    public static bool operator ==(BitField128 x, BitField128 y) => x.Equals(y);
    public static bool operator !=(BitField128 x, BitField128 y) => !x.Equals(y);
    public static bool operator true(BitField128 x) => !x.IsEmpty;
    public static bool operator false(BitField128 x) => x.IsEmpty;

    public BitField128 Union(BitField128 other) => this | other;
    public bool Intersects(BitField128 other) => !(this & other).IsEmpty;
    public bool Equals(BitField128 other) => _low == other._low && _high == other._high;
    public override bool Equals(object? other) => other is BitField128 field && Equals(field);
    public override int GetHashCode() => HashCode.Combine(_low, _high);

    public bool TestIndex(int index) => ((Check(index) < Half ? _low : _high) >> index & 1) != 0;
    public int CountBits() => BitOperations.PopCount(_low) + BitOperations.PopCount(_high);

    /// <summary>Returns the lowest index, or -1 for the empty set.</summary>
    public int LowestBit() => _low != 0 ? BitOperations.TrailingZeroCount(_low) : _high != 0 ? Half + BitOperations.TrailingZeroCount(_high) : -1;

    public int HighestBit() => _high != 0 ? Half + BitOperations.Log2(_high) : _low != 0 ? BitOperations.Log2(_low) : -1;

    // --- Masks

    public static BitField128 MaskIndex(int index) => Check(index) < Half ? new(1UL << index, 0) : new(0, 1UL << index);

    public static BitField128 MaskIndex(params ReadOnlySpan<int> indexes)
    {
        var mask = new BitField128();
        foreach (var index in indexes) mask |= MaskIndex(index);
        return mask;
    }

    public static BitField128 MaskCoord(int rowWidth, int x, int y)
    {
        CheckPlace(rowWidth, x);
        return MaskIndex(x + rowWidth * y);
    }

    public static BitField128 MaskColumn(int rowWidth, int firstColumn, int firstRow, int count)
    {
        CheckPlace(rowWidth, firstColumn);
        return MaskBox(rowWidth, firstColumn, firstRow, 1, count, Capacity);
    }

    public static BitField128 MaskRow(int rowWidth, int firstColumn, int firstRow, int count)
    {
        CheckPlace(rowWidth, firstColumn);
        return MaskBox(rowWidth, firstColumn, firstRow, count, 1, Capacity);
    }

    public static BitField128 MaskBox(int rowWidth, int firstColumn, int firstRow, int numCol, int numRow)
    {
        CheckPlace(rowWidth, firstColumn);
        return MaskBox(rowWidth, firstColumn, firstRow, numCol, numRow, Capacity / rowWidth * rowWidth);
    }

    private static BitField128 MaskBox(int rowWidth, int firstColumn, int firstRow, int numCol, int numRow, int tiles)
    {
        var (left, right) = (Math.Max(firstColumn, 0), (int)Math.Min((long)firstColumn + numCol, rowWidth));
        var top = Math.Min((long)firstRow + numRow, (tiles + rowWidth - 1) / rowWidth);
        if (right <= left) return default;
        var mask = new BitField128();
        for (var y = Math.Max(firstRow, 0); y < top; y++) mask |= MaskBelow(y * rowWidth + right) & ~MaskBelow(y * rowWidth + left);
        return mask;
    }

    /// <summary>Returns the tiles with lower indexes.</summary>
    private static BitField128 MaskBelow(int index) =>
        index < Half ? new((1UL << index) - 1, 0) : new(ulong.MaxValue, index < Capacity ? (1UL << index) - 1 : ulong.MaxValue);

    // --- Transforms

    /// <summary>Moves the pattern by an offset to a grid of another size. Tiles outside of the new grid are dropped.</summary>
    public BitField128 Remap(int fromRowWidth, int toRowWidth, int toColHeight, int offsetX, int offsetY)
    {
        var mask = new BitField128();
        foreach (var index in this)
        {
            var (x, y) = (index % fromRowWidth + offsetX, index / fromRowWidth + offsetY);
            if (x >= 0 && x < toRowWidth && y >= 0 && y < toColHeight) mask |= MaskIndex(x + y * toRowWidth);
        }
        return mask;
    }

    /// <summary>Returns the tiles connected with the given one, including diagonally. The tile itself need not be in the set.</summary>
    public BitField128 FloodReject(int rowWidth, int x, int y)
    {
        var start = MaskCoord(rowWidth, x, y);
        var reached = MaskBox(rowWidth, x - 1, y - 1, 3, 3) & this;
        for (var grown = reached; ;)
        {
            foreach (var index in grown) reached |= MaskBox(rowWidth, index % rowWidth - 1, index / rowWidth - 1, 3, 3) & this;
            if (reached == (reached & grown)) return reached | (start & this);
            grown = reached;
        }
    }

    /// <summary>Enumerates the tile indexes in ascending order.</summary>
    public Enumerator GetEnumerator() => new(this);

    public struct Enumerator(BitField128 field)
    {
        private ulong _low = field._low, _high = field._high;

        public int Current { get; private set; }

        public bool MoveNext()
        {
            if (_low != 0)
            {
                Current = BitOperations.TrailingZeroCount(_low);
                _low &= _low - 1;
            }
            else if (_high != 0)
            {
                Current = Half + BitOperations.TrailingZeroCount(_high);
                _high &= _high - 1;
            }
            else return false;
            return true;
        }
    }

    public override string ToString()
    {
        Encode(out var a, out var b, out var c, out var d);
        return $"BitField128(d{Word(d)} c{Word(c)} b{Word(b)} a{Word(a)})";
        static string Word(int word) => Convert.ToString(word, 2).PadLeft(32, '0');
    }

    /// <summary>Formats the set as a grid, the top row first.</summary>
    public string ToGrid(int width, int height)
    {
        var text = new StringBuilder();
        for (var y = height - 1; y >= 0; y--)
        {
            for (var x = 0; x < width && y * width + x < Capacity; x++) text.Append(TestIndex(y * width + x) ? '1' : '0');
            text.Append('\n');
        }
        return text.ToString();
    }

    private static int Check(int index) => (uint)index < Capacity
        ? index
        : throw new ArgumentOutOfRangeException(nameof(index), $"BitField indexes are limited to [0,127]. Index requested:{index}");

    private static void CheckPlace(int rowWidth, int column)
    {
        if (rowWidth is < 1 or > 127) throw new ArgumentOutOfRangeException(nameof(rowWidth), "Row Length must be within [1,127].");
        if (column % rowWidth != column) throw new ArgumentOutOfRangeException(nameof(column), "Column must be within Row Width.");
    }
}
