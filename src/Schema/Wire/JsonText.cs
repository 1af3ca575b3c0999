/*
 * Collects JSON tokens as UTF-8 bytes in one growing buffer. Strings are written unescaped first
 * and rewritten by Escape only if they contain a byte that needs it. Commas, colons and brackets
 * are up to the caller, through Put.
 */
using System.Buffers;
using System.Buffers.Text;
using System.Globalization;
using System.Text;

namespace QV.Wire;

/// <summary>A buffer for JSON text in UTF-8. Numbers and escapes are formatted exactly as other programs and logs expect.</summary>
internal sealed class JsonText
{
    /// <summary>
    /// The longest long, -9223372036854775808, takes 20 bytes.
    /// </summary>
    private const int LongestNumber = 32;

    private static readonly SearchValues<byte> Escaped = SearchValues.Create([.. Enumerable.Range(0, 32).Select(code => (byte)code), (byte)'"', (byte)'\\']);

    private readonly ArrayBufferWriter<byte> _bytes = new();

    /// <summary>
    /// A view of the buffer, to be read before anything more is written.
    /// </summary>
    public ReadOnlySpan<byte> Written => _bytes.WrittenSpan;

    public void Put(char ascii)
    {
        _bytes.GetSpan(1)[0] = (byte)ascii;
        _bytes.Advance(1);
    }

    public void Put(string text) => Encoding.UTF8.GetBytes(text, _bytes);

    public void Quote(string text)
    {
        Put('"');
        var start = _bytes.WrittenCount;
        Put(text);
        if (_bytes.WrittenSpan[start..].ContainsAny(Escaped)) Escape(start);
        Put('"');
    }

    public void Number(long value, bool quoted)
    {
        if (quoted) Put('"');
        Utf8Formatter.TryFormat(value, _bytes.GetSpan(LongestNumber), out var size);
        _bytes.Advance(size);
        if (quoted) Put('"');
    }

    /// <summary>NaN and infinity are written in quotes.</summary>
    public void Number(double value, string format, bool quoted)
    {
        // The test for 0 also catches negative zero, which would otherwise be formatted as "-0".
        var text = double.IsNaN(value) ? "NaN" : double.IsPositiveInfinity(value) ? "Infinity" : double.IsNegativeInfinity(value) ? "-Infinity"
            : value == 0 ? "0" : value.ToString(format, CultureInfo.InvariantCulture);
        if (quoted || !double.IsFinite(value)) Quote(text);
        else Put(text);
    }

    /// <summary>
    /// Leaves out the padding: one byte "a" gives "YQ", not "YQ==".
    /// </summary>
    public void Base64(byte[] value) => Quote(Convert.ToBase64String(value).TrimEnd('='));

    /// <summary>Escapes the text that was written since that position.</summary>
    public void Escape(int start)
    {
        // The copy is needed because the escaped text overwrites the same place and can be longer.
        // Resetting the count keeps the bytes, so advancing to start restores everything before
        // it.
        var plain = _bytes.WrittenSpan[start..].ToArray();
        _bytes.ResetWrittenCount();
        _bytes.Advance(start);
        foreach (var code in plain)
        {
            var letter = "\b\t\n\f\r\"\\".IndexOf((char)code);
            if (letter >= 0) Put($"\\{"btnfr\"\\"[letter]}");
            else if (code < 32) Put($"\\u00{code:x2}");
            else Put((char)code);
        }
    }
}
