namespace QV;

/// <summary>A <see cref="BitField128"/> as four integers, for serialization.</summary>
public readonly record struct SerializableBitField128(int A, int B, int C, int D)
{
    public SerializableBitField128(BitField128 field) : this(0, 0, 0, 0)
    {
        field.Encode(out var a, out var b, out var c, out var d);
        A = a;
        B = b;
        C = c;
        D = d;
    }

    public static implicit operator BitField128(SerializableBitField128 field) => new(field.A, field.B, field.C, field.D);
    public static implicit operator SerializableBitField128(BitField128 field) => new(field);
}
