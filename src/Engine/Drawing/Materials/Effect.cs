using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A shader in SkSL: <c>content/effects/NAME.sksl</c>. It is either a colour filter (<c>half4 main(half4 color)</c>),
/// which works with all drawables including texts and figures, or it draws the picture itself (<c>half4 main(float2
/// at)</c>, from 0 to 1, Y up, with <c>uniform shader picture</c>). Materials set the uniforms; a comment after a
/// uniform contains its default value. The engine sets <c>time</c> in seconds and <c>size</c> in units.
/// </summary>
public sealed partial class Effect
{
    internal SKRuntimeEffect Program { get; }

    /// <summary>Whether the effect is a colour filter.</summary>
    internal bool IsFilter { get; }

    internal IReadOnlyList<Uniform> Uniforms { get; }

    /// <summary>The names of the textures. "picture" is the drawable's own picture, unless the material replaces it.</summary>
    internal IReadOnlyList<string> Textures { get; }

    internal float[] Defaults { get; }
    internal int TimeAt { get; } = -1;
    internal int SizeAt { get; } = -1;

    public string Name { get; }

    public Effect(string name, string source)
    {
        Name = name;
        IsFilter = FilterMain().IsMatch(source);
        Program = (IsFilter ? SKRuntimeEffect.CreateColorFilter(source, out var errors) : SKRuntimeEffect.CreateShader(source, out errors))
            ?? throw new FormatException($"the effect {name} can't be compiled: {errors.Trim()}");
        Textures = [.. TextureLine().Matches(source).Select(match => match.Groups["name"].Value)];

        var uniforms = new List<Uniform>();
        var defaults = new List<float>();
        foreach (Match match in UniformLine().Matches(source))
        {
            var uniform = new Uniform(match.Groups["name"].Value, defaults.Count, CountOf(match.Groups["size"].Value), match.Groups["kind"].Value == "int");
            uniforms.Add(uniform);
            defaults.AddRange(ReadDefault(uniform, match.Groups["default"].Value));
        }
        (Uniforms, Defaults) = (uniforms, [.. defaults]);
        if (Program.UniformSize != Defaults.Length * sizeof(float))
            throw new FormatException($"the effect {name} has uniforms that materials can't hold: numbers, vectors and matrices, one a line");
        if (Find("time") is { Count: 1 } time) TimeAt = time.At;
        if (Find("size") is { Count: 2 } size) SizeAt = size.At;
    }

    internal Uniform? Find(string name)
    {
        foreach (var uniform in Uniforms)
            if (uniform.Name == name) return uniform;
        return null;
    }

    internal static Effect Read(Assets assets, string path)
    {
        var source = File.ReadAllText(assets.NeedFile(path + ".sksl"));
        try { return new(path[(path.LastIndexOf('/') + 1)..], source); }
        catch (FormatException error)
        {
            var line = ErrorLine().Match(error.Message) is { Success: true } at ? int.Parse(at.Groups[1].ValueSpan, CultureInfo.InvariantCulture) : 1;
            throw new BrokenFileException([new(path + ".sksl", line, error.Message)]);
        }
    }

    private static int CountOf(string size) => size switch
    {
        "" => 1,
        [var columns, 'x', var rows] => (columns - '0') * (rows - '0'),
        _ => size[0] - '0',
    };

    private float[] ReadDefault(Uniform uniform, string text)
    {
        var values = new float[uniform.Count];
        if (text == "") return values;
        if (uniform.Count == 4 && Color.TryParse(text, out var color)) return [color.R, color.G, color.B, color.A];
        var numbers = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (numbers.Length != uniform.Count)
            throw new FormatException($"the effect {Name} gives {uniform.Name} {numbers.Length} numbers, it takes {uniform.Count}");
        for (var i = 0; i < values.Length; i++)
            values[i] = uniform.IsInteger
                ? BitConverter.Int32BitsToSingle(int.Parse(numbers[i], CultureInfo.InvariantCulture))
                : float.Parse(numbers[i], CultureInfo.InvariantCulture);
        return values;
    }

    [GeneratedRegex(@"\bmain\s*\(\s*(half4|float4|vec4)\b")]
    private static partial Regex FilterMain();

    [GeneratedRegex(
        @"^\s*uniform\s+(layout\(color\)\s+)?(?<kind>half|float|int)(?<size>[234](x[234])?)?\s+(?<name>\w+)\s*;\s*(//\s*(?<default>#\w+|-?[\d.][\d.\s-]*))?",
        RegexOptions.Multiline)]
    private static partial Regex UniformLine();

    [GeneratedRegex(@"^\s*uniform\s+shader\s+(?<name>\w+)\s*;", RegexOptions.Multiline)]
    private static partial Regex TextureLine();

    [GeneratedRegex(@"error: (\d+):")]
    private static partial Regex ErrorLine();

    /// <param name="At">The index of its first number among all uniforms.</param>
    internal sealed record Uniform(string Name, int At, int Count, bool IsInteger);
}
