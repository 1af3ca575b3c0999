namespace Vantorial.Engine;

/// <summary>
/// A state machine for visual effects. <see cref="Send"/> processes the event and all resulting transitions before it
/// returns; unknown events are ignored. The machine restarts when its object is activated, and pauses while the
/// component is disabled.
/// </summary>
public class Machine : Component, IUpdate, IContentCheck
{
    /// <summary>The limit of transitions within one frame, to stop endless loops.</summary>
    private const int MaxSteps = 1000;

    private readonly List<string> _held = [];
    private readonly List<MachineAction> _startedActions = [];
    private readonly MachineVariables _variables = new();
    private MachineGraph _graph = null!;
    private bool _isDeclared;
    private MachineState? _state;
    private MachineAction? _action;
    private string? _next;
    private int _actionIndex;
    private bool _isStepping;
    private bool _isActing;

    [Set]
    public required MachineGraph Graph
    {
        get => _graph;
        set
        {
            (_graph, _isDeclared) = (value, false);
            if (IsRunning) Restart();
        }
    }

    /// <summary>The machine's name, or the id of the current call while it processes one.</summary>
    [Set(Name = "machineName")]
    public string MachineName { get; set; } = "";

    /// <summary>The variables. Those of the graph exist even before the machine starts.</summary>
    public MachineVariables Variables
    {
        get
        {
            if (!_isDeclared) Declare();
            return _variables;
        }
    }

    public string StateName => _state?.Name ?? "";

    /// <summary>Raised after each transition.</summary>
    public event Action<MachineState>? Entered;

    /// <summary>The id of the call that is being processed, or null.</summary>
    public string? CurrentCall { get; private set; }

    /// <summary>Returns the variable of this machine, or else the global one, or null.</summary>
    public MachineVariable? Find(string name) => Variables.Find(name) ?? World.Service<MachineVariables>().Find(name);

    /// <summary>Returns the variable with that name and type, and creates it if it doesn't exist.</summary>
    public MachineVariable<T> Get<T>(string name)
    {
        if ((Variables.Find<T>(name) ?? World.Service<MachineVariables>().Find<T>(name)) is { } found) return found;
        var created = new MachineVariable<T>(name);
        Variables.Add(created);
        return created;
    }

    public void Set<T>(string name, T value) => Get<T>(name).Value = value;

    /// <summary>Resets the variables and starts at the first state.</summary>
    public void Restart()
    {
        Rewind();
        Step();
    }

    /// <returns>Whether the event caused a transition.</returns>
    public bool Send(string name)
    {
        if (!IsRunning) return false;
        // The event arrived before the activation of the tree has finished. Start the machine now.
        if (_state is null) Step();
        if (_state is null) return false;
        if (!_state.Transitions.TryGetValue(name, out var to) && !_graph.FromAnywhere.TryGetValue(name, out to)) return false;
        // An action sent the event. The state changes immediately, but its actions start only after the current action
        // returns.
        if (_isActing) Enter(_graph.Find(to)!);
        else
        {
            _next = to;
            if (!_isStepping) Step();
        }
        return true;
    }

    /// <summary>Like <see cref="Send"/>, for calls by name from scene files, clips and other components.</summary>
    public void SendEvent(string name) => Send(name);

    /// <summary>Sends an event. Yield the result to wait until no machine holds the call any more.</summary>
    public MachineCall Call(string name) => Call(name, World.Service<MachineCalls>().NewId());

    public MachineCall Call(string name, string id)
    {
        var (ownName, formerCall) = (MachineName, CurrentCall);
        (MachineName, CurrentCall) = (id, id);
        try { Send(name); }
        finally { (MachineName, CurrentCall) = (ownName, formerCall); }
        return new(World.Service<MachineCalls>(), id);
    }

    /// <summary>Keeps the current caller waiting until <see cref="ReleaseAll"/>.</summary>
    public void Hold()
    {
        if (CurrentCall is not { } call) return;
        _held.Add(call);
        World.Service<MachineCalls>().Hold(call);
    }

    public void ReleaseAll()
    {
        foreach (var call in _held) World.Service<MachineCalls>().Release(call);
        _held.Clear();
    }

    public void Update()
    {
        if (_action is not { } action) return;
        _isStepping = true;
        if (Run(action, ActionStep.Update)) FinishAction();
        _isStepping = false;
        Step();
    }

    IEnumerable<string> IContentCheck.FindMistakes() =>
        from state in _graph.States
        from make in state.Actions
        let action = make()
        from mistake in FindMistakes(action)
        select $"{action.GetType().Name} in the state {state.Name} {mistake}";

    private IEnumerable<string> FindMistakes(MachineAction action)
    {
        var missing =
            TypeTable.Of(action.GetType()).Members.Select(member => member.Get(action)).OfType<Target>().Where(target => target.IsMissing(Object)).ToList();
        return missing.Count == 0 && action.TargetCheck(Object) is { } wrong
            ? [wrong]
            : missing.Select(target => $"finds no object \"{target}\" below this one");
    }

    protected override void OnEnabled()
    {
        if (_state is null)
        {
            // Activating the object resets the machine. Enabling only the component keeps the variables that code has
            // set.
            if (Object.IsSwitching) Rewind();
            else _next = _graph.States[0].Name;
        }
        World.ActivationQueue.RunAfterwards(Step);
    }

    protected override void OnDisabled()
    {
        ReleaseAll();
        if (!Object.ActiveInTree) Leave();
    }

    private void Rewind()
    {
        Leave();
        ReleaseAll();
        Variables.Reset();
        _next = _graph.States[0].Name;
    }

    /// <summary>Runs actions and transitions until an action takes time.</summary>
    private void Step()
    {
        if (_isStepping) return;
        _isStepping = true;
        try
        {
            for (var steps = 0; IsRunning && (_next is not null || (_action is null && _state is not null && _actionIndex <= _state.Actions.Count)); steps++)
            {
                if (steps == MaxSteps)
                {
                    World.Log.Error($"the machine on \"{Object.Path}\" is in an endless loop at the state {StateName}");
                    return;
                }
                if (_next is { } next) Enter(_graph.Find(next)!);
                else if (_actionIndex < _state!.Actions.Count) BeginAction(_state.Actions[_actionIndex++]());
                else
                {
                    _actionIndex++;
                    _next = _state.Then;
                    if (_next is null) return;
                }
            }
        }
        finally { _isStepping = false; }
    }

    private void Enter(MachineState state)
    {
        Leave();
        (_state, _actionIndex) = (state, 0);
        try { Entered?.Invoke(state); }
        catch (Exception error) { World.Report(error, this); }
    }

    private void BeginAction(MachineAction action)
    {
        action.Machine = this;
        _action = action;
        _startedActions.Add(action);
        if (Run(action, ActionStep.Enter)) FinishAction();
    }

    private void FinishAction()
    {
        var action = _action;
        _action = null;
        if (action is not null) Run(action, ActionStep.Leave);
    }

    private void Declare()
    {
        _isDeclared = true;
        foreach (var make in _graph.Variables)
        {
            var variable = make();
            if (_variables.Find(variable.Name) is null) _variables.Add(variable);
        }
    }

    private void Leave()
    {
        FinishAction();
        for (var i = 0; i < _startedActions.Count; i++) Run(_startedActions[i], ActionStep.LeaveState);
        _startedActions.Clear();
        // A pending transition belongs to the state that was left, so it is dropped too.
        (_state, _next) = (null, null);
    }

    private enum ActionStep { Enter, Update, Leave, LeaveState }

    /// <summary>Runs one step of an action. An exception ends the action, not the machine.</summary>
    /// <returns>Whether the action is finished.</returns>
    private bool Run(MachineAction action, ActionStep step)
    {
        var wasActing = _isActing;
        _isActing = step is ActionStep.Enter or ActionStep.Update;
        try
        {
            switch (step)
            {
                case ActionStep.Enter: return action.Enter();
                case ActionStep.Update: return action.Update();
                case ActionStep.Leave: action.Leave(); break;
                case ActionStep.LeaveState: action.LeaveState(); break;
            }
        }
        catch (Exception error) { World.Report(error, this); }
        finally { _isActing = wasActing; }
        return true;
    }
}
