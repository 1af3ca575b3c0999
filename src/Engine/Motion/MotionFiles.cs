/*
 * Turns the XML of clips and animators into AnimationClip and AnimatorGraph objects. Each static
 * entry point creates its own reader, loads the root element and walks its children. Mistakes in
 * the content are mostly collected in a shared list, and reading goes on with a substitute value,
 * so one run can report many of them. Finished then adds the attributes that nobody read and
 * throws if the list has entries, so substitutes don't reach the caller. States with tracks of
 * their own use the same clip reader as clip files.
 */
namespace Vantorial.Engine;

/// <summary>
/// Reads clips (<c>content/clips/</c>) and animators (<c>content/animators/</c>).
/// <code>
/// &lt;Clip loops="true"&gt;
///   &lt;Move field="arm/Transform.rotation.z" keys="0 0, 1 30, 2 0"/&gt;
///   &lt;Switch field="Image.picture" keys="0 pictures/eyes_open, 1.8 pictures/eyes_shut"/&gt;
///   &lt;Call at="1" message="Play" value="creak" object="speaker"/&gt;
/// &lt;/Clip&gt;
/// </code>
/// The states of an animator contain the same elements, or the path of a clip. They also contain transitions to other
/// states, and behaviours of the game by class name:
/// <code>
/// &lt;Animator&gt;
///   &lt;Trigger name="push"/&gt; &lt;Bool name="locked"/&gt; &lt;Float name="wind" start="1"/&gt;
///   &lt;State name="shut" clip="clips/sway"&gt; &lt;Go to="opening" when="push, !locked" fade="0.2"/&gt; &lt;/State&gt;
///   &lt;State name="opening" tag="busy" speed="2"&gt; &lt;Move …/&gt; &lt;Go to="shut" after="1"/&gt; &lt;CameraCloseUp/&gt; &lt;/State&gt;
///   &lt;Anywhere&gt; &lt;Go to="shut" when="locked"/&gt; &lt;/Anywhere&gt;
/// &lt;/Animator&gt;
/// </code>
/// If there are several layers, each is a <c>&lt;Layer&gt;</c> element, the lowest first.
/// </summary>
public sealed class MotionFiles
{
    private readonly Assets _assets;
    private readonly TypeRegistry _types = World.Current.Service<TypeRegistry>();
    /// <summary>
    /// Belongs to one file. A single entry makes Finished throw.
    /// </summary>
    private readonly List<FileProblem> _problems = [];

    private MotionFiles(Assets assets) => _assets = assets;

    internal static AnimationClip ReadClip(Assets assets, string path)
    {
        var files = new MotionFiles(assets);
        var root = Element.Load(assets.NeedFile(path + ".xml"), path + ".xml");
        // Comes before any attribute is read, since Finished asks the root which ones were left
        // unread.
        root.Watch();
        if (root.Name != "Clip") files._problems.Add(root.Problem("a clip begins with <Clip>"));
        // The clip is named after the last part of the path: "clips/doors/creak" gives "creak".
        // Without a slash, LastIndexOf returns -1 and the whole path remains.
        var clip = files.ReadClip(root, path[(path.LastIndexOf('/') + 1)..]);
        // The shared clip reader passes over other elements, because in a state they are
        // transitions and behaviours. In a clip file they are mistakes, so they are reported here.
        foreach (var child in root.Children.Where(child => !IsTrack(child)))
            files._problems.Add(child.Problem($"a clip has Move, Switch and Call, no {child.Name}"));
        return files.Finished(root, clip);
    }

    internal static AnimatorGraph ReadAnimator(Assets assets, string path)
    {
        var files = new MotionFiles(assets);
        var root = Element.Load(assets.NeedFile(path + ".xml"), path + ".xml");
        root.Watch();
        if (root.Name != "Animator") files._problems.Add(root.Problem("an animator begins with <Animator>"));
        var parameters = root.Children.Where(IsParameter).Select(files.ReadParameter).ToList();
        var layers = root.Children.Where(child => child.Name == "Layer").ToList();
        foreach (var child in root.Children.Where(child => !IsParameter(child) && child.Name is not ("Layer" or "State" or "Anywhere")))
            files._problems.Add(child.Problem($"an animator has parameters (Bool, Float, Trigger), layers and states, no {child.Name}"));
        // Without layers, the root itself is read as the only layer. ToList runs the readers now,
        // so their problems are known before Finished checks.
        var read = (layers.Count == 0 ? [root] : layers).Select(files.ReadLayer).ToList();
        // Called for its exception only: the graph must not be built from substitute values.
        files.Finished(root, read);
        // Errors that the graph finds itself have no element of their own, so they are reported at
        // the root.
        try { return new AnimatorGraph(parameters, read); }
        catch (FormatException error) { throw new BrokenFileException([root.Problem(error.Message)]); }
    }

    /// <summary>
    /// The unread attributes go into a list before they are added, because their filter searches
    /// _problems, which must not change meanwhile.
    /// </summary>
    private T Finished<T>(Element root, T read)
    {
        // Skip elements that already have an error, since their remaining attributes may not have been read.
        _problems.AddRange(root.FindUnreadAttributes().Where(left => !_problems.Exists(known => known.Line == left.Line)).ToList());
        return _problems.Count == 0 ? read : throw new BrokenFileException(_problems);
    }

    // --- Clips

    private static bool IsTrack(Element element) => element.Name is "Move" or "Switch" or "Call";

    private AnimationClip ReadClip(Element source, string name)
    {
        var clip = new AnimationClip(name) { Loops = Read(source, "loops", false) };
        foreach (var track in source.Children)
        {
            switch (track.Name)
            {
                // FindField reports a bad target itself and returns null. No case matches then, so
                // the track is skipped and the next one is read.
                case "Move" when FindField(track) is { } type:
                    if (NumberPort.Holds(type)) clip.Move(track["field"]!, Read(track, "keys", Curve.Constant(0)));
                    else _problems.Add(track.Problem($"{track["field"]} holds no numbers; <Switch> writes it"));
                    break;
                case "Switch" when FindField(track) is { } type:
                    clip.Switch(track["field"]!, ReadSteps(track, type));
                    break;
                case "Call":
                    clip.Call(Read(track, "at", 0f), Need(track, "message"), track["value"], track["object"] ?? "");
                    break;
            }
        }
        // The attribute can only lengthen the clip. If Length is 2 by now, length="1.5" leaves it
        // at 2 and length="3" makes it 3.
        clip.Length = Math.Max(clip.Length, Read(source, "length", 0f));
        return clip;
    }

    /// <returns>The type of the track's target member, or null if it doesn't exist.</returns>
    private Type? FindField(Element track)
    {
        try
        {
            var target = ClipTarget.Parse(Need(track, "field"));
            return NumberPort.TypeOf(_types.NeedField(target.Component, target.Member));
        }
        catch (FormatException error)
        {
            _problems.Add(track.Problem(error.Message));
            return null;
        }
    }

    private (float, object?)[] ReadSteps(Element track, Type type)
    {
        var steps = new List<(float, object?)>();
        foreach (var key in Need(track, "keys").Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var space = key.IndexOf(' ');
            // Splits at the first space only, so a value may contain spaces: "1.8
            // pictures/eyes_shut" gives the time 1.8 and the path. A key without a space has an
            // empty value.
            var (time, value) = space < 0 ? (key, "") : (key[..space], key[(space + 1)..]);
            try
            {
                // For types that are loaded as assets, the value is a path, and an empty one means
                // null. Other types are parsed from the text, even if it is empty.
                steps.Add(((float)ValueReader.Read(typeof(float), time)!,
                    _assets.CanRead(type) ? value == "" ? null : _assets.Get(type, value) : ValueReader.Read(type, value)));
            }
            catch (Exception error) when (error is FormatException or FileNotFoundException)
            {
                // Only this key is dropped, so later keys are still checked.
                _problems.Add(track.Problem($"keys, \"{key}\": {error.Message}"));
            }
        }
        // If no key could be read, the track gets a single step, null at time 0, so the clip never
        // receives an empty list.
        return steps.Count > 0 ? [.. steps] : [(0, null)];
    }

    // --- Animators

    private static bool IsParameter(Element element) => Enum.TryParse<AnimatorParameterKind>(element.Name, out _);

    private AnimatorParameter ReadParameter(Element source)
    {
        // Can't fail, since the caller picks elements with IsParameter, which tries the same
        // conversion.
        var kind = Enum.Parse<AnimatorParameterKind>(source.Name);
        // Every kind stores its start as a number: a Float as written, the others as 1 for true
        // and 0 for false or nothing.
        return new(Need(source, "name"), kind, kind == AnimatorParameterKind.Float ? Read(source, "start", 0f) : Read(source, "start", false) ? 1 : 0);
    }

    private AnimatorLayer ReadLayer(Element source) => new(
        [.. source.Children.Where(child => child.Name == "State").Select(ReadState)],
        [.. source.Children.Where(child => child.Name == "Anywhere").SelectMany(child => child.Children).Select(ReadTransition)]);

    private AnimatorState ReadState(Element source)
    {
        var name = Need(source, "name");
        // A clip attribute wins over tracks inside the state. Those tracks form a clip named after
        // the state, with loops and length taken from the State element. Children that are neither
        // tracks nor Go count as behaviours, so a misspelt element is reported by ReadBehaviour;
        // OfType drops the nulls of failed ones.
        return new AnimatorState
        {
            Name = name,
            Tag = source["tag"] ?? "",
            Speed = Read(source, "speed", 1f),
            Clip = source["clip"] is { } clip ? ReadSharedClip(source, clip) : source.Children.Exists(IsTrack) ? ReadClip(source, name) : null,
            Transitions = [.. source.Children.Where(child => child.Name == "Go").Select(ReadTransition)],
            Behaviours = [.. source.Children.Where(child => !IsTrack(child) && child.Name != "Go").Select(ReadBehaviour).OfType<Func<StateBehaviour>>()],
        };
    }

    /// <summary>
    /// A broken shared clip adds its own problems to those of this animator, so both are reported
    /// together. A missing file is reported at the state that names it.
    /// </summary>
    private AnimationClip? ReadSharedClip(Element source, string path)
    {
        try { return _assets.Get<AnimationClip>(path); }
        catch (FileNotFoundException error) { _problems.Add(source.Problem(error.Message)); }
        catch (BrokenFileException error) { _problems.AddRange(error.Problems); }
        return null;
    }

    private AnimatorTransition ReadTransition(Element source)
    {
        var when = new List<AnimatorCondition>();
        // Without the attribute, the split yields nothing and the transition has no conditions.
        // Pieces aren't trimmed: "push, !locked" passes " !locked" on with its space.
        foreach (var condition in (source["when"] ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            try { when.Add(AnimatorCondition.Parse(condition)); }
            catch (FormatException error) { _problems.Add(source.Problem(error.Message)); }
        }
        // After stays null if the attribute is absent, which differs from 0. The fallback of 1
        // stands in only for unreadable text, and then the file is rejected anyway.
        return new()
        {
            To = Need(source, "to"),
            When = when,
            After = source["after"] is null ? null : Read(source, "after", 1f),
            Fade = Read(source, "fade", 0f)
        };
    }

    private Func<StateBehaviour>? ReadBehaviour(Element source)
    {
        // The class must be concrete and derive from StateBehaviour, since the factory below
        // creates it and casts it.
        if (_types.Find(source.Name) is not { IsAbstract: false } type || !type.IsSubclassOf(typeof(StateBehaviour)))
        {
            _problems.Add(source.Problem(
                $"there is no state behaviour {source.Name}{Guess.For(source.Name, _types.AllOf(typeof(StateBehaviour)).Select(known => known.Name))}"));
            return null;
        }
        var values = new List<(SetMember Member, string Text)>();
        foreach (var (name, text, _) in source.Attributes)
        {
            // The value is parsed here only to report errors while the file is read. The text is
            // kept, and the factory parses it again for each new behaviour.
            if (TypeTable.Of(type).Find(name) is not { } member) _problems.Add(source.Problem($"{type.Name} has no field \"{name}\""));
            else if (TryRead(source, name, member.Type, text, out _)) values.Add((member, text));
        }
        // Returns a factory rather than a behaviour, so each call creates a separate instance with
        // the fields from the file.
        return () =>
        {
            var behaviour = (StateBehaviour)Activator.CreateInstance(type)!;
            foreach (var (member, text) in values) member.Set(behaviour, ValueReader.Read(member.Type, text));
            return behaviour;
        };
    }

    // --- Attributes

    private string Need(Element source, string name)
    {
        // An attribute that is present but empty is accepted. A missing one yields "" so that
        // reading can go on, and the recorded problem makes Finished throw.
        if (source[name] is { } value) return value;
        _problems.Add(source.Problem($"{source.Name} needs {name}"));
        return "";
    }

    /// <summary>
    /// Returns the fallback in two cases: silently if the attribute is absent, and with a recorded
    /// problem if its text can't be parsed.
    /// </summary>
    private T Read<T>(Element source, string name, T otherwise) =>
        source[name] is { } text && TryRead(source, name, typeof(T), text, out var value) ? (T)value! : otherwise;

    private bool TryRead(Element source, string name, Type type, string text, out object? value)
    {
        value = null;
        try
        {
            value = ValueReader.Read(type, text);
            return true;
        }
        catch (FormatException error)
        {
            _problems.Add(source.Problem($"{name}=\"{text}\": {error.Message}"));
            return false;
        }
    }
}
