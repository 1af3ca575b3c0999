using System.Numerics;
using System.Text.Json;

namespace Vantorial.Engine;

/// <summary>
/// A jointed puppet of cut card: bones, the parts that hang on them, and how they move. Its files count Y downwards,
/// with the feet at zero; what this class gives out points up, like everything else.
/// </summary>
public sealed class FigureData : IDisposable
{
    private const string Frenzy = "_frenzy";

    private readonly FigureArt _art;

    /// <summary>Parents before their children.</summary>
    public IReadOnlyList<FigureBone> Bones { get; }

    /// <summary>In the order of drawing, the farthest first.</summary>
    public IReadOnlyList<FigurePart> Parts { get; }

    /// <summary>In the order of the file.</summary>
    public IReadOnlyList<FigureAnimation> Animations { get; }

    public FigureData(string json, string svg)
    {
        var file = JsonSerializer.Deserialize<FigureFile>(json, FigureFile.Options) ?? throw new FormatException("the figure is empty");
        Bones = ReadBones(file);
        Parts = ReadParts(file);
        Animations = [.. file.Animations.Select(entry => new FigureAnimation(entry.Key, entry.Value, Bones))];
        _art = new FigureArt(svg, [.. Parts.Select(part => part.Name)]);
    }

    /// <summary>"figures/heroes/ID" reads the figure in that folder, "pictures/tutorial/hand" the pair hand.json and hand.svg.</summary>
    public static FigureData Read(Assets assets, string path)
    {
        var name = assets.FindFile($"{path}/figure.json") is null ? path : $"{path}/figure";
        try
        {
            return new FigureData(File.ReadAllText(assets.NeedFile($"{name}.json")), File.ReadAllText(assets.NeedFile($"{name}.svg")));
        }
        catch (Exception error) when (error is FormatException or JsonException)
        {
            throw new FormatException($"content/{name}: {error.Message}", error);
        }
    }

    public int FindBone(string name) => FindIndex(Bones, name, static bone => bone.Name);

    public int FindPart(string name) => FindIndex(Parts, name, static part => part.Name);

    /// <summary>Capital letters don't matter.</summary>
    public FigureAnimation? FindAnimation(string name) =>
        Animations.FirstOrDefault(animation => animation.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// The parts as bitmaps with that many pixels for a unit, or some more. They are painted when first asked for,
    /// which takes a moment and may happen on any thread: ask early for what should appear at once.
    /// </summary>
    internal FigureSheet Sheet(float pixelsPerUnit) => _art.Sheet(pixelsPerUnit);

    public void Prepare(float pixelsPerUnit) => Sheet(pixelsPerUnit);

    /// <summary>Of each part in the rest pose, in units, Y downwards.</summary>
    internal SkiaSharp.SKRect[] PartBounds => _art.Bounds;

    public void Dispose() => _art.Dispose();

    private static FigureBone[] ReadBones(FigureFile file)
    {
        var bones = new List<FigureBone>();
        foreach (var bone in file.Bones)
        {
            var parent = bone.Parent is null ? -1 : bones.FindIndex(other => other.Name == bone.Parent);
            if (bone.Parent is not null && parent < 0) throw new FormatException($"the bone {bone.Name} stands before its parent {bone.Parent}, or there is none");
            bones.Add(new FigureBone(bone.Name, parent, new Vector2(bone.X, bone.Y)));
        }
        return [.. bones];
    }

    private FigurePart[] ReadParts(FigureFile file)
    {
        var names = file.Parts.Select(part => part.Name).ToList();
        return [.. file.Parts.Select(part => new FigurePart(
            part.Name,
            FindBone(part.Bone) is >= 0 and var bone ? bone : throw new FormatException($"the part {part.Name} hangs on the bone {part.Bone}, which is not there"),
            part.Hidden,
            names.IndexOf(part.Name + Frenzy)))];
    }

    private static int FindIndex<T>(IReadOnlyList<T> all, string name, Func<T, string> nameOf)
    {
        for (var i = 0; i < all.Count; i++)
            if (nameOf(all[i]) == name) return i;
        return -1;
    }
}

/// <param name="Parent">Its number, or -1.</param>
/// <param name="Joint">Where it turns, in the rest pose, Y downwards.</param>
public sealed record FigureBone(string Name, int Parent, Vector2 Joint);

/// <param name="Hidden">Off until code switches it on.</param>
/// <param name="Frenzied">The number of the part that replaces this one in a frenzy, or -1.</param>
public sealed record FigurePart(string Name, int Bone, bool Hidden, int Frenzied);
