using System.Numerics;

namespace Vantorial.Engine;

/// <summary>An animation of a figure.</summary>
public sealed class FigureAnimation
{
    private readonly BoneTrack[] _tracks;

    public string Name { get; }
    public float Length { get; }
    public bool Loops { get; }

    /// <summary>Events in order of time, such as "Attack" at the moment of the strike.</summary>
    public IReadOnlyList<(float Time, string Name)> Events { get; }

    internal float[] EventTimes { get; }

    internal FigureAnimation(string name, FigureFile.Animation file, IReadOnlyList<FigureBone> bones)
    {
        Name = name;
        Length = file.Length;
        Loops = file.Loop;
        Events = [.. (file.Events ?? []).Select(entry => (entry.Time, entry.Text ?? throw new FormatException($"an event of {name} has no name")))
            .OrderBy(entry => entry.Time)];
        EventTimes = [.. Events.Select(entry => entry.Time)];
        _tracks = [.. file.Bones.Select(entry => ReadTrack(entry.Key, entry.Value, bones))];
    }

    /// <summary>Writes the poses of all bones at that time, relative to their parents. Bones without a track get the rest pose.</summary>
    internal void Sample(float time, Span<BonePose> poses)
    {
        poses.Fill(BonePose.Rest);
        foreach (ref readonly var track in _tracks.AsSpan())
        {
            poses[track.Bone] = new BonePose(
                track.Turn?.At(time) ?? 0,
                new Vector2(track.MoveX?.At(time) ?? 0, track.MoveY?.At(time) ?? 0),
                new Vector2(track.SizeX?.At(time) ?? 1, track.SizeY?.At(time) ?? 1));
        }
    }

    private BoneTrack ReadTrack(string bone, FigureFile.Tracks file, IReadOnlyList<FigureBone> bones)
    {
        var number = bones.ToList().FindIndex(other => other.Name == bone);
        if (number < 0) throw new FormatException($"the animation {Name} moves the bone {bone}, which is not there");
        var where = $"{bone} in {Name}";
        return new BoneTrack(number,
            // Y points down in the files, so rotations have the opposite sign.
            ReadCurve(where, file.Turn, 0, 1, -1), ReadCurve(where, file.Move, 0, 2), ReadCurve(where, file.Move, 1, 2, -1),
            ReadCurve(where, file.Size, 0, 2), ReadCurve(where, file.Size, 1, 2));
    }

    /// <param name="channel">The index of the value within each key.</param>
    internal static Curve? ReadCurve(string where, List<MotionKey>? file, int channel, int channels, int sign = 1)
    {
        if (file is not { Count: > 0 }) return null;
        var keys = new CurveKey[file.Count];
        for (var i = 0; i < keys.Length; i++)
        {
            if (file[i].Values != channels) throw new FormatException($"a key of {where} has {file[i].Values} values, not {channels}");
            keys[i] = new CurveKey(file[i].Time, sign * file[i][channel]);
        }
        for (var i = 0; i + 1 < keys.Length; i++)
        {
            var easing = file[i].Text ?? "inout";
            if (!Curve.Connect(ref keys[i], ref keys[i + 1], easing)) throw new FormatException($"\"{easing}\" is not a way between keys ({where})");
        }
        return new Curve(keys);
    }

    private readonly record struct BoneTrack(int Bone, Curve? Turn, Curve? MoveX, Curve? MoveY, Curve? SizeX, Curve? SizeY);
}
