/*
 * Turns the XML of a state machine into a MachineGraph, or throws one exception that lists the
 * problems found. Read walks the elements, checks the names and builds factories for variables and
 * actions, because the graph is shared while each machine needs its own instances. The helpers add
 * to one problem list and carry on, so a single run can report several mistakes. Only when the
 * list is empty does CheckHolds follow the states to look for held calls without a release, since
 * it relies on unique names, complete transitions and known actions.
 */
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>
/// Reads state machines (<c>content/machines/</c>):
/// <code>
/// &lt;Machine&gt;
///   &lt;Var name="damage" kind="int" start="0"/&gt;
///   &lt;State name="Idle"&gt; &lt;On event="HeroMatch" to="Match"/&gt; &lt;/State&gt;
///   &lt;State name="Match" then="Idle"&gt; &lt;Hold/&gt; &lt;Play name="match"/&gt; &lt;Release/&gt; &lt;/State&gt;
///   &lt;On event="Kill" to="Gone"/&gt;
///   &lt;State name="Gone"&gt; &lt;Release/&gt; &lt;Destroy/&gt; &lt;/State&gt;
/// &lt;/Machine&gt;
/// </code>
/// Actions run in sequence. The game adds its own by deriving from <see cref="MachineAction"/>. Graphs that could hold a
/// caller forever are rejected.
/// </summary>
internal sealed class MachineFiles(Assets assets, TypeRegistry types)
{
    /// <summary>
    /// Never cleared, so one instance serves one Read. BlueprintReader gets the same list, which is
    /// how ReadAction notices problems inside an action.
    /// </summary>
    private readonly List<FileProblem> _problems = [];

    public static MachineGraph Read(Assets assets, string path) =>
        new MachineFiles(assets, World.Current.Service<TypeRegistry>()).Read(Element.Load(assets.NeedFile(path + ".xml"), path + ".xml"));

    public MachineGraph Read(Element root)
    {
        root.Watch();
        if (root.Name != "Machine") _problems.Add(root.Problem("a machine begins with <Machine>"));
        var states = root.Children.Where(child => child.Name == "State").ToList();
        if (states.Count == 0) _problems.Add(root.Problem("a machine needs a state"));
        var names = states.Select(state => state["name"] ?? "").ToList();
        // Gives one problem per repeated name, placed at its last state: three states named Idle
        // are reported once, at the third.
        foreach (var twice in states.GroupBy(state => state["name"]).Where(group => group.Count() > 1))
            _problems.Add(twice.Last().Problem($"there are two states {twice.Key}"));
        foreach (var child in root.Children.Where(child => child.Name is not ("State" or "On" or "Var")))
            _problems.Add(child.Problem($"a machine has states, variables (Var) and events (On), no {child.Name}"));

        var anywhere = ReadTransitions(root, names);
        var graph = new MachineGraph
        {
            States = [.. states.Select(state => ReadState(state, names))],
            FromAnywhere = anywhere,
            Variables = [.. root.Children.Where(child => child.Name == "Var").Select(ReadVariable).OfType<Func<MachineVariable>>()],
        };
        // Must come after the graph is built. The collection expressions above run their queries
        // at once, so the attributes of states, variables and actions have been read by now;
        // earlier, valid ones would count as unread.
        _problems.AddRange(root.FindUnreadAttributes().ToList());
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
            Transitions = ReadTransitions(source, names),
            Actions = [.. source.Children.Where(child => child.Name != "On").Select(ReadAction).OfType<Func<MachineAction>>()],
        };
    }

    private Dictionary<string, string> ReadTransitions(Element source, List<string> names)
    {
        var transitions = new Dictionary<string, string>();
        foreach (var transition in source.Children.Where(child => child.Name == "On"))
        {
            if (transition["event"] is not { } name || transition["to"] is not { } to)
            {
                _problems.Add(transition.Problem("write <On event=\"…\" to=\"…\"/>"));
                continue;
            }
            CheckName(transition, to, names);
            if (!transitions.TryAdd(name, to)) _problems.Add(transition.Problem($"the event {name} has two transitions"));
        }
        return transitions;
    }

    private Func<MachineVariable>? ReadVariable(Element source)
    {
        if (source["name"] is { } name && Enum.TryParse<VariableKind>(source["kind"], ignoreCase: true, out var kind))
        {
            var start = source["start"];
            // This variable is thrown away. It is made only so that a bad start value is reported
            // while the file is read, not when a machine first calls the factory.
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
        if (FindAction(source.Name) is { } type)
        {
            var problemsBefore = _problems.Count;
            var make = new BlueprintReader(types, assets, _problems).ReadData(source, type);
            // ErrorCheck needs an instance, so one is made just for the test, and only if reading
            // this element added no problem. If the count went from 2 to 3, make isn't called
            // here.
            if (_problems.Count == problemsBefore && ((MachineAction)make()).ErrorCheck() is { } wrong) _problems.Add(source.Problem(wrong));
            return () => (MachineAction)make();
        }
        var names = typeof(MachineActions).GetNestedTypes().Concat(types.AllOf(typeof(MachineAction))).Select(action => action.Name);
        _problems.Add(source.Problem($"there is no action {source.Name}{Guess.For(source.Name, names)}"));
        return null;
    }

    /// <summary>
    /// Public types nested in MachineActions win over registered types of the same name. Abstract
    /// types and MachineAction itself give null, so ReadAction reports them as unknown.
    /// </summary>
    private Type? FindAction(string name) =>
        (typeof(MachineActions).GetNestedType(name) ?? types.Find(name)) is { IsAbstract: false } type && type.IsSubclassOf(typeof(MachineAction))
            ? type
            : null;

    private void CheckName(Element element, string name, List<string> names)
    {
        if (!names.Contains(name)) _problems.Add(element.Problem($"there is no state {name}{Guess.For(name, names)}"));
    }

    // --- Callers

    /// <summary>
    /// Checks that every held call is released on all paths: through the next states, and through states that events
    /// can lead to while an action is running.
    /// </summary>
    private void CheckHolds(List<Element> states, Dictionary<string, string> anywhere)
    {
        var byName = states.ToDictionary(state => state["name"]!);
        // States that can be entered while a caller is still held. A name goes into the queue only
        // when it is new here, so the search ends even if states form a cycle.
        var enteredHolding = new HashSet<string>();
        var open = new Queue<string>();
        // States from which at least one path reaches a release, including states that contain
        // one.
        var releasing = new HashSet<string>();
        // Most states lead to later ones, so few passes are needed when the last ones come first.
        for (var known = -1; known < releasing.Count;)
        {
            known = releasing.Count;
            // The query is lazy, so a state already sees the names added earlier in the same pass.
            // If A leads to B, B to C, and C releases, the first pass adds C, B and A; the second
            // adds nothing and ends the loop.
            releasing.UnionWith(Enumerable.Reverse(states).Where(LeadsToRelease).Select(static state => state["name"]!));
        }
        foreach (var state in states) Follow(state, holds: false);
        while (open.TryDequeue(out var name))
        {
            if (releasing.Contains(name)) Follow(byName[name], holds: true);
            else _problems.Add(byName[name].Problem($"a caller held before {name} may wait forever: no path from there contains a <Release/>"));
        }

        // Walks the actions in order; holds says whether a caller is waiting at that point. With
        // Hold, a slow action and Release, the events heard during the slow action lead on with
        // the caller held, but the end of the state doesn't.
        void Follow(Element state, bool holds)
        {
            var isLate = false;
            foreach (var action in Actions(state))
            {
                if (action.Name == "Hold" && isLate)
                    _problems.Add(action.Problem("the caller has already continued: <Hold/> must come before actions that take time"));
                holds = action.Name == "Hold" || (holds && !IsRelease(action));
                isLate |= action.Name == "Wait";
                if (holds && TakesTime(action)) GoOn(Heard(state));
            }
            if (!holds) return;
            // With a next state, the machine moves on by itself after the last action, so events
            // heard while resting matter only without one.
            if (state["then"] is { } next) GoOn([next]);
            else if (Heard(state).Any()) GoOn(Heard(state));
            else _problems.Add(state.Problem($"a caller held in {state["name"]} waits forever: the state has no transitions"));
        }

        void GoOn(IEnumerable<string> names)
        {
            foreach (var name in names)
                if (enteredHolding.Add(name)) open.Enqueue(name);
        }

        // A release counts here wherever it stands among the actions; Follow is what respects
        // their order.
        bool LeadsToRelease(Element state) =>
            !releasing.Contains(state["name"]!) && (Actions(state).Any(IsRelease) || NextStates(state).Any(releasing.Contains));

        // Events count beside the next state only if some action takes time. Otherwise the machine
        // has moved on before one can arrive.
        IEnumerable<string> NextStates(Element state) =>
            state["then"] is not { } next ? Heard(state) : Actions(state).Any(TakesTime) ? Heard(state).Append(next) : [next];

        // A state's own transition hides the general one for the same event. If Kill leads to Gone
        // from anywhere but to Hurt in this state, Kill yields only Hurt.
        IEnumerable<string> Heard(Element state)
        {
            var own = state.Children.Where(child => child.Name == "On").ToList();
            return own.Select(transition => transition["to"]!)
                .Concat(anywhere.Where(transition => own.TrueForAll(other => other["event"] != transition.Key)).Select(transition => transition.Value));
        }
    }

    private static IEnumerable<Element> Actions(Element state) => state.Children.Where(child => child.Name != "On");

    /// <summary>Destroying a machine releases its calls.</summary>
    private static bool IsRelease(Element action) => action.Name == "Release" || (action.Name == "Destroy" && action["on"] is null or "self");

    /// <summary>Whether the machine can receive events before the action is finished.</summary>
    private bool TakesTime(Element action) =>
        FindAction(action.Name)!.GetMethod("Update", BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(MachineAction);
}
