using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sets the position, rotation and scale of its object: <c>&lt;"x": 10, "roll": 45, "scale": 2&gt;</c>. Omitted
/// values keep their defaults.
/// </summary>
public sealed partial class TemplateAssetTransform : TemplateAssetElement
{
    private const float Alike = 1e-6f;

    private static readonly string[] Parameters = ["x", "y", "z", "pitch", "yaw", "roll", "scale", "scale_x", "scale_y", "scale_z"];

    [Set, TemplateSymbol(TemplateSymbolType.Transform)] public string TransformString { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => StringToTransform(view.Value(TransformString));

    public void StringToTransform(string text)
    {
        var (position, angles, scale) = (Vector3.Zero, Vector3.Zero, Vector3.One);
        foreach (Match pair in Pairs().Matches(text))
        {
            var value = Util.ParseFloat(pair.Groups["value"].Value);
            switch (pair.Groups["key"].Value)
            {
                case "x": position.X = value; break;
                case "y": position.Y = value; break;
                case "z": position.Z = value; break;
                case "pitch": angles.X = value; break;
                case "yaw": angles.Y = value; break;
                case "roll": angles.Z = value; break;
                case "scale": scale = new(value); break;
                case "scale_x": scale.X = value; break;
                case "scale_y": scale.Y = value; break;
                case "scale_z": scale.Z = value; break;
                case var key: World.Log.Error($"Could not parse AssetTransform parameter: {key} ({text})"); break;
            }
        }
        (Transform.LocalPosition, Transform.LocalScale) = (position, scale);
        Transform.Rotation = Turns.FromEuler(angles);
    }

    /// <returns>The problem; null if the text is valid.</returns>
    public static string? FindProblem(string text)
    {
        var keys = Pairs().Matches(text).Select(static pair => pair.Groups["key"].Value).ToList();
        if (keys.Count == 0 && text != "<>") return $"\"{text}\" is not a transform, such as <\"x\": 10, \"scale\": 2>";
        return keys.Find(static key => !Parameters.Contains(key)) is { } unknown ? $"a transform has no \"{unknown}\"{Guess.For(unknown, Parameters)}" : null;
    }

    /// <summary>Returns the current transform in the same format, as a help for template authors.</summary>
    public string TransformToString()
    {
        var text = new StringBuilder();
        void Write(string key, float value, float unless)
        {
            if (value != unless) text.Append(CultureInfo.InvariantCulture, $"\"{key}\": {value},");
        }

        var (position, angles, scale) = (Transform.LocalPosition, AnglesOf(Transform.Rotation), Transform.LocalScale);
        Write("x", position.X, 0);
        Write("y", position.Y, 0);
        Write("z", position.Z, 0);
        Write("yaw", angles.Y, 0);
        Write("pitch", angles.X, 0);
        Write("roll", angles.Z, 0);
        if (scale.X != 1 && Util.NearlyEqual(scale.X, scale.Y, Alike) && Util.NearlyEqual(scale.X, scale.Z, Alike)) Write("scale", scale.X, 1);
        else
        {
            Write("scale_x", scale.X, 1);
            Write("scale_y", scale.Y, 1);
            Write("scale_z", scale.Z, 1);
        }
        return $"<{text.ToString().TrimEnd(',')}>";
    }

    [GeneratedRegex("""
        "(?<key>[^"]*)":\s?(?<value>-?[\d.]+)
        """)]
    private static partial Regex Pairs();

    /// <summary>In degrees, rounded to remove rounding errors.</summary>
    private static Vector3 AnglesOf(Quaternion turn)
    {
        static float Degrees(float radians) => MathF.Round(float.RadiansToDegrees(radians), 3);
        var (x, y, z, w) = (turn.X, turn.Y, turn.Z, turn.W);
        return new(
            Degrees(MathF.Asin(Math.Clamp(2 * (w * x - y * z), -1, 1))),
            Degrees(MathF.Atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
            Degrees(MathF.Atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z))));
    }
}
