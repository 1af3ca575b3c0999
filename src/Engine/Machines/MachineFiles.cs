namespace Vantorial.Engine;

/// <summary>
/// Reads machines (<c>content/machines/</c>):
/// <code>
/// &lt;Machine&gt;
///   &lt;Var name="damage" kind="int" start="0"/&gt;
///   &lt;State name="Idle"&gt; &lt;On event="HeroMatch" to="Match"/&gt; &lt;/State&gt;
///   &lt;State name="Match" then="Idle"&gt; &lt;Hold/&gt; &lt;Play name="match"/&gt; &lt;Release/&gt; &lt;/State&gt;
///   &lt;On event="Kill" to="Gone"/&gt;
///   &lt;State name="Gone"&gt; &lt;Release/&gt; &lt;Destroy/&gt; &lt;/State&gt;
/// &lt;/Machine&gt;
/// </code>
/// Actions run one after another; the game adds its own as classes of <see cref="MachineAction"/>. A graph in which a
/// caller could be held for ever is refused.
/// </summary>
internal sealed class MachineFiles(Assets assets, TypeRegistry types)
{
    private readonly List<FileProblem> _problems = [];

    public static MachineGraph Read(Assets assets, string path) =>
        new MachineFiles(assets, World.Current.Service<TypeRegistry>()).Read(Element.Load(assets.NeedFile(path + ".xml"), path + ".xml"));

    public MachineGraph Read(Element root)
    {
        if (root.Name != "Machine") _problems.Add(root.Problem("a machine begins with <Machine>"));
        var states = root.Children.Where(child => child.Name == "State").ToList();
        if (states.Count == 0) _problems.Add(root.Problem("a machine needs a state"));
        var names = states.Select(state => state["name"] ?? "").ToList();
        foreach (var twice in states.GroupBy(state => state["name"]).Where(group => group.Count() > 1))
            _problems.Add(twice.Last().Problem($"there are two states {twice.Key}"));
        foreach (var child in root.Children.Where(child => child.Name is not ("State" or "On" or "Var")))
            _problems.Add(child.Problem($"a machine has states, variables (Var) and events (On), no {child.Name}"));

        var anywhere = ReadWays(root, names);
        var graph = new MachineGraph
        {
            States = [.. states.Select(state => ReadState(state, names))],
            FromAnywhere = anywhere,
            Variables = [.. root.Children.Where(child => child.Name == "Var").Select(ReadVariable).OfType<Func<MachineVariable>>()],
        };
        if (_problems.Count == 0) CheckHolds(states, anywhere);
        return _problems.Count == 0 ? graph : throw new BrokenFileException(_problems);
    }

    private MachineState ReadState(Element source, List<string> names)
    {
        if (source["name"] is null) _problems.Add(source.Problem("this state has no name"));
        if (source["then"] is { } then) CheckName(source, then, names);
        return new()
        {
            Name = source["name"] ?? "",
            Then = source["then"],
            Ways = ReadWays(source, names),
            Actions = [.. source.Children.Where(child => child.Name != "On").Select(ReadAction).OfType<Func<MachineAction>>()],
        };
    }

    private Dictionary<string, string> ReadWays(Element source, List<string> names)
    {
        var ways = new Dictionary<string, string>();
        foreach (var way in source.Children.Where(child => child.Name == "On"))
        {
            if (way["event"] is not { } name || way["to"] is not { } to)
            {
                _problems.Add(way.Problem("write <On event=\"…\" to=\"…\"/>"));
                continue;
            }
            CheckName(way, to, names);
            if (!ways.TryAdd(name, to)) _problems.Add(way.Problem($"the event {name} leads two ways"));
        }
        return ways;
    }

    private Func<MachineVariable>? ReadVariable(Element source)
    {
        if (source["name"] is { } name && Enum.TryParse<VariableKind>(source["kind"], ignoreCase: true, out var kind))
        {
            var start = source["start"];
            try { MachineVariable.Make(name, kind, start); }
            catch (FormatException error)
            {
                _problems.Add(source.Problem($"start=\"{start}\": {error.Message}"));
                return null;
            }
            return () => MachineVariable.Make(name, kind, start);
        }
        _problems.Add(source.Problem($"write <Var name=\"…\" kind=\"…\"/>; there are {string.Join(", ", Enum.GetNames<VariableKind>())}"));
        return null;
    }

    private Func<MachineAction>? ReadAction(Element source)
    {
        var type = typeof(MachineActions).GetNestedType(source.Name) ?? types.Find(source.Name);
        if (type?.IsAssignableTo(typeof(MachineAction)) == true)
        {
            var known = _problems.Count;
            var make = new BlueprintReader(types, assets, _problems).ReadData(source, type);
            if (_problems.Count == known && ((MachineAction)make()).ErrorCheck() is { } wrong) _problems.Add(source.Problem(wrong));
            return () => (MachineAction)make();
        }
        var names = typeof(MachineActions).GetNestedTypes().Concat(types.AllOf(typeof(MachineAction))).Select(action => action.Name);
        _problems.Add(source.Problem($"there is no action {source.Name}{Guess.For(source.Name, names)}"));
        return null;
    }

    private void CheckName(Element at, string name, List<string> names)
    {
        if (!names.Contains(name)) _problems.Add(at.Problem($"there is no state {name}{Guess.For(name, names)}"));
    }

    // --- Callers

    /// <summary>
    /// Follows a held caller through the graph. An event may cut a state short before it lets go, so every state that can
    /// be reached in that way must lead to a release.
    /// </summary>
    private void CheckHolds(List<Element> states, Dictionary<string, string> anywhere)
    {
        var byName = states.ToDictionary(state => state["name"]!);
        var holding = new HashSet<string>();
        var open = new Queue<string>(states.Where(state => Last(state) == "Hold" || CanBeCutShort(state)).SelectMany(state => Exits(state, anywhere)));
        // Who holds to the end of a state and stays in it never lets go by itself.
        foreach (var state in states.Where(state => Last(state) == "Hold")) Judge(state);
        while (open.TryDequeue(out var name))
        {
            if (!holding.Add(name)) continue;
            var state = byName[name];
            if (Last(state) == "Release" && !CanBeCutShort(state, held: true)) continue;
            Judge(state);
            foreach (var next in Exits(state, anywhere)) open.Enqueue(next);
        }

        void Judge(Element state)
        {
            if (!LeadsToRelease(state, byName, anywhere, []))
                _problems.Add(state.Problem($"a caller held before or in {state["name"]} may wait for ever: no way from there has a <Release/>"));
        }
    }

    private static bool LeadsToRelease(Element state, Dictionary<string, Element> byName, Dictionary<string, string> anywhere, HashSet<string> seen)
    {
        if (!seen.Add(state["name"]!)) return false;
        if (Last(state) == "Release") return true;
        return Exits(state, anywhere).Any(next => LeadsToRelease(byName[next], byName, anywhere, seen));
    }

    /// <summary>The last word that a state has about its caller.</summary>
    private static string? Last(Element state) => state.Children.LastOrDefault(child => child.Name is "Hold" or "Release")?.Name;

    /// <summary>Whether an event can come between its hold, or its beginning, and its release.</summary>
    private static bool CanBeCutShort(Element state, bool held = false)
    {
        foreach (var child in state.Children)
        {
            if (child.Name == "Hold") held = true;
            else if (child.Name == "Release") held = false;
            else if (held && child.Name is "Wait" or "Call" or "Tween" or "Play") return held;
        }
        return false;
    }

    private static IEnumerable<string> Exits(Element state, Dictionary<string, string> anywhere) =>
        state.Children.Where(child => child.Name == "On").Select(way => way["to"]!).Concat(anywhere.Values).Concat(state["then"] is { } then ? [then] : []).Distinct();
}
