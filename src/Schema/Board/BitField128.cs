using System.Text;

namespace QV;

/// <summary>
/// A set of board tiles, for boards with up to 128 tiles. Bit i is the tile x + columns * y, with row 0 at the bottom.
/// Masks are clipped at the edges of the board.
/// </summary>
public readonly struct BitField128(UInt128 bits) : IEquatable<BitField128>
{
    public const int Capacity = 128;

    private readonly UInt128 _bits = bits;

    public BitField128(int a, int b, int c, int d) : this(new UInt128((ulong)(uint)d << 32 | (uint)c, (ulong)(uint)b << 32 | (uint)a)) { }

    public UInt128 Bits => _bits;
    public bool IsEmpty => _bits == 0;

    /// <summary>Returns the bits as four integers, lowest tiles first.</summary>
    public void Encode(out int a, out int b, out int c, out int d) =>
        (a, b, c, d) = ((int)(uint)_bits, (int)(uint)(_bits >> 32), (int)(uint)(_bits >> 64), (int)(uint)(_bits >> 96));

    public static BitField128 operator &(BitField128 x, BitField128 y) => new(x._bits & y._bits);
    public static BitField128 operator |(BitField128 x, BitField128 y) => new(x._bits | y._bits);
    public static BitField128 operator ^(BitField128 x, BitField128 y) => new(x._bits ^ y._bits);

    /// <summary>The result includes bits outside of the board.</summary>
    public static BitField128 operator ~(BitField128 x) => new(~x._bits);

    public static bool operator ==(BitField128 x, BitField128 y) => x._bits == y._bits;
    public static bool operator !=(BitField128 x, BitField128 y) => x._bits != y._bits;
    public static bool operator true(BitField128 x) => x._bits != 0;
    public static bool operator false(BitField128 x) => x._bits == 0;

    public BitField128 Union(BitField128 other) => this | other;
    public bool Intersects(BitField128 other) => (_bits & other._bits) != 0;
    public bool Equals(BitField128 other) => _bits == other._bits;
    public override bool Equals(object? other) => other is BitField128 field && Equals(field);
    public override int GetHashCode() => _bits.GetHashCode();

    public bool TestIndex(int index) => (_bits >> Check(index) & 1) != 0;
    public int CountBits() => (int)UInt128.PopCount(_bits);

    /// <summary>Returns the lowest index, or -1 for the empty set.</summary>
    public int LowestBit() => _bits == 0 ? -1 : (int)UInt128.TrailingZeroCount(_bits);

    public int HighestBit() => _bits == 0 ? -1 : Capacity - 1 - (int)UInt128.LeadingZeroCount(_bits);

    // --- Masks

    public static BitField128 MaskIndex(int index) => new(UInt128.One << Check(index));

    public static BitField128 MaskIndex(params ReadOnlySpan<int> indexes)
    {
        UInt128 bits = 0;
        foreach (var index in indexes) bits |= UInt128.One << Check(index);
        return new(bits);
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
        var row = (UInt128.One << right - left) - 1 << left;
        UInt128 bits = 0;
        for (var y = Math.Max(firstRow, 0); y < top; y++) bits |= row << y * rowWidth;
        return new(bits);
    }

    // --- Transforms

    /// <summary>Moves the pattern by an offset to a grid of another size. Tiles outside of the new grid are dropped.</summary>
    public BitField128 Remap(int fromRowWidth, int toRowWidth, int toColHeight, int offsetX, int offsetY)
    {
        UInt128 bits = 0;
        foreach (var index in this)
        {
            var (x, y) = (index % fromRowWidth + offsetX, index / fromRowWidth + offsetY);
            if (x >= 0 && x < toRowWidth && y >= 0 && y < toColHeight) bits |= UInt128.One << x + y * toRowWidth;
        }
        return new(bits);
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
    public Enumerator GetEnumerator() => new(_bits);

    public struct Enumerator(UInt128 left)
    {
        private UInt128 _left = left;

        public int Current { get; private set; }

        public bool MoveNext()
        {
            if (_left == 0) return false;
            Current = (int)UInt128.TrailingZeroCount(_left);
            _left &= _left - 1;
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
