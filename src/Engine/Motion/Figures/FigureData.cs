using System.Numerics;
using System.Text.Json;
using System.Xml;

namespace Vantorial.Engine;

/// <summary>
/// The data of a figure: its bones, the parts attached to them, and its animations. Y points down in the files, with
/// the feet at 0; here it points up.
/// </summary>
public sealed class FigureData : IDisposable
{
    private const string Frenzy = "_frenzy";

    /// <summary>The bones, parents before their children.</summary>
    public IReadOnlyList<FigureBone> Bones { get; }

    /// <summary>The parts in drawing order, back to front.</summary>
    public IReadOnlyList<FigurePart> Parts { get; }

    /// <summary>The animations, in the order of the file.</summary>
    public IReadOnlyList<FigureAnimation> Animations { get; }

    /// <summary>The texture atlas with all parts. Call <see cref="Picture.Prepare"/> early to show the figure without delay.</summary>
    public Picture Sheet { get; }

    /// <param name="cache">Caches the rendered parts between runs of the game.</param>
    public FigureData(string json, string svg, PictureCache? cache = null)
    {
        var file = JsonSerializer.Deserialize(json, ArtJson.Default.FigureFile) ?? throw new FormatException("the figure is empty");
        Bones = ReadBones(file);
        var source = new FigureSource(svg, [.. file.Parts.Select(part => part.Name)], cache ?? new PictureCache(null));
        Parts = ReadParts(file, source);
        Animations = [.. file.Animations.Select(entry => new FigureAnimation(entry.Key, entry.Value, Bones))];
        Sheet = new Picture(source);
    }

    /// <summary>Loads a figure. "figures/heroes/ID" reads the files in that folder; "pictures/tutorial/hand" reads hand.json and hand.svg.</summary>
    public static FigureData Read(Assets assets, string path, PictureCache? cache = null)
    {
        var name = assets.FindFile($"{path}/figure.json") is null ? path : $"{path}/figure";
        try
        {
            return new FigureData(File.ReadAllText(assets.NeedFile($"{name}.json")), File.ReadAllText(assets.NeedFile($"{name}.svg")), cache);
        }
        catch (Exception error) when (error is FormatException or JsonException or XmlException)
        {
            throw new BrokenFileException([FileProblem.From($"{name}.{(error is XmlException ? "svg" : "json")}", error)]);
        }
    }

    public int FindBone(string name) => FindIndex(Bones, name, static bone => bone.Name);

    public int FindPart(string name) => FindIndex(Parts, name, static part => part.Name);

    /// <summary>Finds an animation by name, ignoring case.</summary>
    public FigureAnimation? FindAnimation(string name) =>
        Animations.FirstOrDefault(animation => animation.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public void Dispose() => Sheet.Dispose();

    private static FigureBone[] ReadBones(FigureFile file)
    {
        var bones = new List<FigureBone>();
        foreach (var bone in file.Bones)
        {
            var parent = bone.Parent is null ? -1 : bones.FindIndex(other => other.Name == bone.Parent);
            if (bone.Parent is not null && parent < 0)
                throw new FormatException($"the bone {bone.Name} stands before its parent {bone.Parent}, or there is none");
            bones.Add(new FigureBone(bone.Name, parent, new Vector2(bone.X, -bone.Y)));
        }
        return [.. bones];
    }

    private FigurePart[] ReadParts(FigureFile file, FigureSource source)
    {
        var names = file.Parts.Select(part => part.Name).ToList();
        return [.. file.Parts.Select((part, i) => new FigurePart(
            part.Name,
            FindBone(part.Bone) is >= 0 and var bone
                ? bone
                : throw new FormatException($"the part {part.Name} hangs on the bone {part.Bone}, which is not there"),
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
