using System.Globalization;
using System.Text;

namespace Quorvik.Ostrim;

/// <summary>
/// Reads JSON into dictionaries, lists and plain values. Whole numbers become integers of 32 or 64 bits, others decimals if
/// they fit, else doubles.
/// </summary>
internal sealed class JsonParser
{
    private const int MaxDepth = 64;

    private readonly string _text;
    private int _at, _depth;

    private JsonParser(string text) => _text = text;

    private char Next => _at < _text.Length ? _text[_at] : '\0';

    public static object? Parse(string? text)
    {
        var parser = new JsonParser(text ?? throw new ParserException("input is null"));
        var value = parser.ReadValue();
        parser.SkipSpace();
        return parser._at == text.Length ? value : throw new ParserException("extra characters at end");
    }

    private object? ReadValue()
    {
        SkipSpace();
        if (_at == _text.Length) throw new ParserException("input contains no value");
        return Next switch
        {
            '"' => ReadText(),
            '{' => Nest(ReadObject),
            '[' => Nest(ReadArray),
            '-' or (>= '0' and <= '9') => ReadNumber(),
            _ when Take("true") => true,
            _ when Take("false") => false,
            _ when Take("null") => null,
            _ => throw new ParserException("unknown token"),
        };
    }

    /// <summary>Limits the nesting, since deeply nested texts would overflow the stack.</summary>
    private object Nest(Func<object> read)
    {
        if (++_depth > MaxDepth) throw new ParserException("too many levels");
        var value = read();
        _depth--;
        return value;
    }

    private Dictionary<string, object?> ReadObject()
    {
        var members = new Dictionary<string, object?>();
        _at++;
        SkipSpace();
        while (Next != '}')
        {
            SkipSpace();
            if (Next != '"') throw new ParserException("expected '\"'");
            var key = ReadText();
            SkipSpace();
            Require(':');
            members[key] = ReadValue();
            SkipSpace();
            if (Next == '}') break;
            Require(',');
            SkipSpace();
            if (Next == '}') throw new ParserException("expected '\"'");
        }
        _at++;
        return members;
    }

    private List<object?> ReadArray()
    {
        var items = new List<object?>();
        _at++;
        SkipSpace();
        while (Next != ']')
        {
            items.Add(ReadValue());
            SkipSpace();
            if (Next == ']') break;
            Require(',');
            SkipSpace();
            if (Next == ']') throw new ParserException("unknown token");
        }
        _at++;
        return items;
    }

    private string ReadText()
    {
        var text = new StringBuilder();
        for (_at++; ; _at++)
        {
            if (_at == _text.Length) throw new ParserException("unterminated string");
            switch (_text[_at])
            {
                case '"':
                    _at++;
                    return text.ToString();
                case '\\': text.Append(ReadEscape()); break;
                case < ' ': throw new ParserException("control character in string");
                case var character: text.Append(character); break;
            }
        }
    }

    private char ReadEscape()
    {
        if (++_at == _text.Length) throw new ParserException("unterminated escape sequence string");
        switch (_text[_at])
        {
            case var plain and ('"' or '/' or '\\'): return plain;
            case 'b': return '\b';
            case 'f': return '\f';
            case 'n': return '\n';
            case 'r': return '\r';
            case 't': return '\t';
            case 'u' when _at + 5 >= _text.Length: throw new ParserException("unterminated unicode escape in string");
            case 'u' when ushort.TryParse(_text.AsSpan(_at + 1, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var code):
                _at += 4;
                return (char)code;
            case 'u': throw new ParserException("not a well-formed unicode escape sequence in string");
            default: throw new ParserException("unknown escape sequence in string");
        }
    }

    private object ReadNumber()
    {
        var begin = _at;
        if (Next == '-') _at++;
        SkipDigits();
        var hasPoint = Next == '.';
        if (hasPoint)
        {
            _at++;
            SkipDigits();
        }
        if (Next is 'e' or 'E')
        {
            _at++;
            if (Next is '+' or '-') _at++;
            SkipDigits();
        }
        var text = _text.AsSpan(begin, _at - begin);
        if (hasPoint)
        {
            if (decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var exact)) return exact;
            return double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
        }
        const NumberStyles whole = NumberStyles.AllowLeadingSign | NumberStyles.AllowExponent;
        if (int.TryParse(text, whole, CultureInfo.InvariantCulture, out var small)) return small;
        return long.TryParse(text, whole, CultureInfo.InvariantCulture, out var large) ? large : throw new ParserException("cannot parse integer number");
    }

    private void SkipDigits()
    {
        if (!char.IsAsciiDigit(Next)) throw new ParserException("not a number");
        while (char.IsAsciiDigit(Next)) _at++;
    }

    private void SkipSpace()
    {
        while (Next is ' ' or '\t' or '\n' or '\r') _at++;
    }

    private bool Take(string word)
    {
        if (!_text.AsSpan(_at).StartsWith(word, StringComparison.Ordinal)) return false;
        _at += word.Length;
        return true;
    }

    private void Require(char character)
    {
        if (Next != character) throw new ParserException($"expected '{character}'");
        _at++;
    }
}
