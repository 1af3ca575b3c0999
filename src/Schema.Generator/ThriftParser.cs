using System.Globalization;

namespace Vantorial.Schema.Generator;

/// <summary>Parses the interface definition language. Reports errors with their line and continues with the rest of the file.</summary>
internal sealed class ThriftParser
{
    private readonly ThriftFile _file;
    private readonly List<Token> _tokens;
    private int _at;

    private enum TokenKind { Word, Number, Text, Sign, End }

    private readonly record struct Token(TokenKind Kind, string Text, int Line);

    private ThriftParser(ThriftFile file)
    {
        _file = file;
        _tokens = Scan(file);
    }

    public static ThriftFile Parse(string path, string text)
    {
        var file = new ThriftFile(path, text);
        var parser = new ThriftParser(file);
        while (parser.Now.Kind != TokenKind.End)
        {
            var start = parser._at;
            try { parser.ReadDefinition(); }
            catch (FormatException error)
            {
                file.Problems.Add(new(parser.Now.Line, error.Message));
                parser.SkipToNextDefinition(start);
            }
        }
        return file;
    }

    private Token Now => _tokens[_at];

    private Token Next() => _tokens[_at < _tokens.Count - 1 ? _at++ : _at];

    private void ReadDefinition()
    {
        var word = Word();
        switch (word)
        {
            case "namespace":
                var language = Next().Text;
                var name = Word();
                if (language is "csharp" or "*") _file.Namespace = name;
                break;
            case "include":
                var path = Next().Text;
                var folder = System.IO.Path.GetDirectoryName(_file.Path) ?? "";
                _file.Includes[System.IO.Path.GetFileNameWithoutExtension(path)] = Normalise(System.IO.Path.Combine(folder, path));
                break;
            case "enum": ReadEnum(); break;
            case "struct": ReadStruct(StructKind.Struct); break;
            case "union": ReadStruct(StructKind.Union); break;
            case "exception": ReadStruct(StructKind.Exception); break;
            case "typedef":
                var type = Type();
                _file.Typedefs[Word()] = type;
                break;
            case "const":
                var line = Now.Line;
                var constant = Type();
                var constantName = Word();
                Sign("=");
                _file.Constants.Add(new(constantName, line, constant, Value()));
                break;
            default:
                throw new FormatException(
                    $"\"{word}\" is not the start of a definition; expected struct, union, exception, enum, const, typedef, include or namespace");
        }
        Separator();
    }

    private void ReadEnum()
    {
        var line = Now.Line;
        var definition = new EnumDefinition(Word(), line, []);
        Sign("{");
        for (var next = 0; !Takes("}"); next++)
        {
            var name = Word();
            if (Takes("=")) next = Integer();
            definition.Values.Add((name, next));
            Annotations();
            Separator();
        }
        Annotations();
        _file.Enums.Add(definition);
    }

    private void ReadStruct(StructKind kind)
    {
        var line = Now.Line;
        var definition = new StructDefinition(Word(), kind, line);
        Sign("{");
        while (!Takes("}"))
        {
            var fieldLine = Now.Line;
            if (Now.Kind != TokenKind.Number) throw new FormatException($"a field of {definition.Name} has no id");
            var id = Integer();
            Sign(":");
            var required = kind != StructKind.Union && Now.Text == "required";
            if (Now.Text is "required" or "optional") Next();
            var type = Type();
            var field = new FieldDefinition(id, Word(), type, required, fieldLine);
            if (Takes("=")) field.Default = Value();
            field.Annotations = Annotations();
            Separator();
            definition.Fields.Add(field);
        }
        definition.Annotations = Annotations();
        _file.Structs.Add(definition);
    }

    private ThriftType Type()
    {
        var name = Word();
        switch (name)
        {
            case "list" or "set":
                Sign("<");
                var item = Type();
                Sign(">");
                return new(name, item);
            case "map":
                Sign("<");
                var key = Type();
                Sign(",");
                var value = Type();
                Sign(">");
                return new(name, key, value);
            default:
                return new(name);
        }
    }

    private ThriftValue Value()
    {
        var token = Next();
        switch (token)
        {
            case { Kind: TokenKind.Text or TokenKind.Number or TokenKind.Word }: return new(token.Text);
            case { Text: "[" }:
                var items = new List<ThriftValue>();
                for (; !Takes("]"); Separator()) items.Add(Value());
                return new("[]") { Items = items };
            case { Text: "{" }:
                var entries = new List<(ThriftValue, ThriftValue)>();
                for (; !Takes("}"); Separator())
                {
                    var key = Value();
                    Sign(":");
                    entries.Add((key, Value()));
                }
                return new("{}") { Entries = entries };
            default: throw new FormatException($"\"{token.Text}\" is not a value");
        }
    }

    private Dictionary<string, string> Annotations()
    {
        var annotations = new Dictionary<string, string>();
        if (!Takes("(")) return annotations;
        for (; !Takes(")"); Separator())
        {
            var name = Word();
            annotations[name] = Takes("=") ? Next().Text : "";
        }
        return annotations;
    }

    private string Word() => Now.Kind == TokenKind.Word ? Next().Text : throw new FormatException($"expected a name, not \"{Now.Text}\"");

    private int Integer()
    {
        var text = Next().Text;
        var hex = text.StartsWith("0x", StringComparison.OrdinalIgnoreCase);
        return int.TryParse(hex ? text.Substring(2) : text, hex ? NumberStyles.AllowHexSpecifier : NumberStyles.AllowLeadingSign,
            CultureInfo.InvariantCulture, out var value)
            ? value
            : throw new FormatException($"expected a whole number, not \"{text}\"");
    }

    private void Sign(string sign)
    {
        if (!Takes(sign)) throw new FormatException($"expected \"{sign}\", not \"{Now.Text}\"");
    }

    private bool Takes(string sign)
    {
        if (Now.Kind != TokenKind.Sign || Now.Text != sign) return false;
        _at++;
        return true;
    }

    private void Separator()
    {
        if (Now is { Kind: TokenKind.Sign, Text: "," or ";" }) _at++;
    }

    private void SkipToNextDefinition(int start)
    {
        if (_at == start) _at++;
        while (Now.Kind != TokenKind.End && Now.Text is not ("struct" or "union" or "exception" or "enum" or "const" or "typedef")) Next();
    }

    internal static string Normalise(string path) => System.IO.Path.GetFullPath(path).Replace('\\', '/');

    private static List<Token> Scan(ThriftFile file)
    {
        var tokens = new List<Token>();
        var text = file.Text;
        var line = 1;
        for (var at = 0; at < text.Length;)
        {
            var c = text[at];
            var start = at;
            if (c == '\n') { line++; at++; }
            else if (char.IsWhiteSpace(c)) at++;
            else if (c == '#' || (c == '/' && at + 1 < text.Length && text[at + 1] == '/'))
            {
                while (at < text.Length && text[at] != '\n') at++;
                file.Comments[line] = (text.Substring(start, at - start).Trim('/', '#', ' ', '\r'), tokens.Count > 0 && tokens[tokens.Count - 1].Line == line);
            }
            else if (c == '/' && at + 1 < text.Length && text[at + 1] == '*')
            {
                var end = text.IndexOf("*/", at + 2, StringComparison.Ordinal);
                end = end < 0 ? text.Length : end + 2;
                for (; at < end; at++) if (text[at] == '\n') line++;
            }
            else if (c is '"' or '\'')
            {
                at++;
                var value = new System.Text.StringBuilder();
                while (at < text.Length && text[at] != c)
                {
                    if (text[at] == '\\' && at + 1 < text.Length) value.Append(text[++at] switch { 'n' => '\n', 't' => '\t', var other => other });
                    else value.Append(text[at]);
                    at++;
                }
                at++;
                tokens.Add(new(TokenKind.Text, value.ToString(), line));
            }
            else if (char.IsLetter(c) || c == '_')
            {
                while (at < text.Length && (char.IsLetterOrDigit(text[at]) || text[at] is '_' or '.')) at++;
                tokens.Add(new(TokenKind.Word, text.Substring(start, at - start), line));
            }
            else if (char.IsDigit(c) || c is '-' or '+')
            {
                at++;
                while (at < text.Length && (char.IsLetterOrDigit(text[at]) || text[at] == '.' || (text[at] is '-' or '+' && text[at - 1] is 'e' or 'E'))) at++;
                tokens.Add(new(TokenKind.Number, text.Substring(start, at - start), line));
            }
            else
            {
                tokens.Add(new(TokenKind.Sign, c.ToString(), line));
                at++;
            }
        }
        tokens.Add(new(TokenKind.End, "the end of the file", line));
        return tokens;
    }
}
