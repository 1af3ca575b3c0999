namespace QV;

/// <summary>A <see cref="BitField128"/> as four integers, for serialization and scene files: "96 0 0 0".</summary>
public readonly record struct SerializableBitField128(int A, int B, int C, int D) : IParsable<SerializableBitField128>
{
    public SerializableBitField128(BitField128 field) : this(0, 0, 0, 0)
    {
        field.Encode(out var a, out var b, out var c, out var d);
        A = a;
        B = b;
        C = c;
        D = d;
    }

    public static SerializableBitField128 Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var field) ? field : throw new FormatException($"\"{text}\" is not four integers, such as 96 0 0 0");

    public static bool TryParse(string? text, IFormatProvider? provider, out SerializableBitField128 field)
    {
        field = default;
        if (text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var a, var b, var c, var d]) return false;
        if (!int.TryParse(a, provider, out var first) || !int.TryParse(b, provider, out var second)
            || !int.TryParse(c, provider, out var third) || !int.TryParse(d, provider, out var fourth)) return false;
        field = new(first, second, third, fourth);
        return true;
    }

    public static implicit operator BitField128(SerializableBitField128 field) => new(field.A, field.B, field.C, field.D);
    public static implicit operator SerializableBitField128(BitField128 field) => new(field);
}
