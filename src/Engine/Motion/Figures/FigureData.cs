using System.Numerics;
using System.Text.Json;
using System.Xml;

namespace Vantorial.Engine;

/// <summary>
/// A jointed puppet of cut card: bones, the parts that hang on them, and how they move. Its files count Y downwards,
/// with the feet at zero; here it points up, like everywhere else.
/// </summary>
public sealed class FigureData : IDisposable
{
    private const string Frenzy = "_frenzy";

    /// <summary>Parents before their children.</summary>
    public IReadOnlyList<FigureBone> Bones { get; }

    /// <summary>In the order of drawing, the farthest first.</summary>
    public IReadOnlyList<FigurePart> Parts { get; }

    /// <summary>In the order of the file.</summary>
    public IReadOnlyList<FigureAnimation> Animations { get; }

    /// <summary>All parts side by side. <see cref="Picture.Prepare"/> it early, if the figure should appear at once.</summary>
    public Picture Sheet { get; }

    /// <param name="cache">Keeps the painted parts from one run to the next.</param>
    public FigureData(string json, string svg, PictureCache? cache = null)
    {
        var file = JsonSerializer.Deserialize<FigureFile>(json, FigureFile.Options) ?? throw new FormatException("the figure is empty");
        Bones = ReadBones(file);
        var source = new FigureSource(svg, [.. file.Parts.Select(part => part.Name)], cache ?? new PictureCache(null));
        Parts = ReadParts(file, source);
        Animations = [.. file.Animations.Select(entry => new FigureAnimation(entry.Key, entry.Value, Bones))];
        Sheet = new Picture(source);
    }

    /// <summary>"figures/heroes/ID" reads the figure in that folder, "pictures/tutorial/hand" the pair hand.json and hand.svg.</summary>
    public static FigureData Read(Assets assets, string path, PictureCache? cache = null)
    {
        var name = assets.FindFile($"{path}/figure.json") is null ? path : $"{path}/figure";
        try
        {
            return new FigureData(File.ReadAllText(assets.NeedFile($"{name}.json")), File.ReadAllText(assets.NeedFile($"{name}.svg")), cache);
        }
        catch (Exception error) when (error is FormatException or JsonException or XmlException)
        {
            throw new BrokenFileException([new($"{name}.json", (int)((error as JsonException)?.LineNumber ?? 0) + 1, error.Message)]);
        }
    }

    public int FindBone(string name) => FindIndex(Bones, name, static bone => bone.Name);

    public int FindPart(string name) => FindIndex(Parts, name, static part => part.Name);

    /// <summary>Capital letters don't matter.</summary>
    public FigureAnimation? FindAnimation(string name) =>
        Animations.FirstOrDefault(animation => animation.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public void Dispose() => Sheet.Dispose();

    private static FigureBone[] ReadBones(FigureFile file)
    {
        var bones = new List<FigureBone>();
        foreach (var bone in file.Bones)
        {
            var parent = bone.Parent is null ? -1 : bones.FindIndex(other => other.Name == bone.Parent);
            if (bone.Parent is not null && parent < 0) throw new FormatException($"the bone {bone.Name} stands before its parent {bone.Parent}, or there is none");
            bones.Add(new FigureBone(bone.Name, parent, new Vector2(bone.X, -bone.Y)));
        }
        return [.. bones];
    }

    private FigurePart[] ReadParts(FigureFile file, FigureSource source)
    {
        var names = file.Parts.Select(part => part.Name).ToList();
        return [.. file.Parts.Select((part, i) => new FigurePart(
            part.Name,
            FindBone(part.Bone) is >= 0 and var bone ? bone : throw new FormatException($"the part {part.Name} hangs on the bone {part.Bone}, which is not there"),
            part.Hidden,
            names.IndexOf(part.Name + Frenzy),
            source.BoundsOf(i),
            source.RegionOf(i)))];
    }

    private static int FindIndex<T>(IReadOnlyList<T> all, string name, Func<T, string> nameOf)
    {
        for (var i = 0; i < all.Count; i++)
            if (nameOf(all[i]) == name) return i;
        return -1;
    }
}
