using System.Globalization;
using System.Text;

namespace QV.Wire;

/// <summary>A growing JSON text in UTF-8, with the spellings that peers and logs expect.</summary>
internal sealed class JsonText
{
    private readonly MemoryStream _bytes = new();

    public byte[] ToArray() => _bytes.ToArray();

    public void Put(string ascii)
    {
        foreach (var c in ascii) _bytes.WriteByte((byte)c);
    }

    public void Quote(string text)
    {
        Put("\"");
        foreach (var b in Encoding.UTF8.GetBytes(text))
        {
            switch (b)
            {
                case (byte)'"': Put("\\\""); break;
                case (byte)'\\': Put("\\\\"); break;
                case 8: Put("\\b"); break;
                case 9: Put("\\t"); break;
                case 10: Put("\\n"); break;
                case 12: Put("\\f"); break;
                case 13: Put("\\r"); break;
                case < 32: Put($"\\u00{b:x2}"); break;
                default: _bytes.WriteByte(b); break;
            }
        }
        Put("\"");
    }

    public void Number(long value, bool quoted) => Put(quoted ? $"\"{value}\"" : value.ToString(CultureInfo.InvariantCulture));

    /// <summary>At most 15 digits; what is no number stands in quotes.</summary>
    public void Number(double value, bool quoted)
    {
        var text = double.IsNaN(value) ? "NaN" : double.IsPositiveInfinity(value) ? "Infinity" : double.IsNegativeInfinity(value) ? "-Infinity"
            : value == 0 ? "0" : value.ToString("G15", CultureInfo.InvariantCulture);
        Put(quoted || !double.IsFinite(value) ? $"\"{text}\"" : text);
    }

    public void Base64(byte[] value) => Put($"\"{Convert.ToBase64String(value).TrimEnd('=')}\"");
}
