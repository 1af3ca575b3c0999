using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract partial class AbstractSkill
{
    private readonly List<ConsumableBattleMechanic> _battleActivations = [];

    /// <summary>The number of activations that are already being resolved.</summary>
    private int _takenActivations;

    private readonly Queue<Routine?> _mechanicsWaits = new();

    // Stored here, since effects are shared by all skills of the same definition.
    private readonly Dictionary<SkillEffect, int> _staticTurns = [];
    private readonly Dictionary<SkillEffect, float> _rolls = [];

    public bool Activated
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value)
            {
                Battle?.SkillDeactivated(this);
                return;
            }
            ActivationResponse = ActivatedThisTurn = true;
            Battle?.SkillActivated(this);
        }
    }

    /// <summary>Called by subclasses after they have set their definition.</summary>
    protected void Init(int life, double pow)
    {
        Power = pow == OwnPower ? SkillDesc.Power : pow;
        EffectiveTurns = 1;
        foreach (var effect in SkillDesc.SkillEffects!)
        {
            if (effect.Type == SkillEffectType.Cooldown) continue;
            int turns = effect.ExTurns;
            if (effect.Type == SkillEffectType.ActiveTurns) EffectiveTurns = Math.Max(EffectiveTurns, Math.Max(OrEndless(effect.ExValue), OrEndless(turns)));
            else EffectiveTurns = Math.Max(EffectiveTurns, turns);
            if (effect.Type == SkillEffectType.MultiProc) MultiProc = true;
        }
        LifeTurns = Math.Max(life, EffectiveTurns);
    }

    public void SetBattle(Battle? b)
    {
        Battle = b!;
        foreach (var child in Children) child.SetBattle(b);
    }

    // --- Effects in force

    public ActiveSkillEnum BattleSkillEffects => new(this, unfiltered: false);
    public ActiveSkillEnum UnfilteredBattleSkillEffects => new(this, unfiltered: true);

    /// <summary>Returns the turns of the effect in the current activation: 0 for all turns, a negative number for the last ones.</summary>
    public int StaticTurns(SkillEffect effect) => _staticTurns.GetValueOrDefault(effect);

    public bool SkillEffectActive(SkillEffect effect) => StaticTurns(effect) switch
    {
        0 => true,
        > 0 and var turns => ActiveTurns < turns,
        var turns => ActiveTurns >= EffectiveTurns + turns,
    };

    /// <summary>Returns the random number from 0 to 1 of an effect. Chances that are at least as high succeed.</summary>
    public float RandomRoll(SkillEffect effect)
    {
        if (!_rolls.ContainsKey(effect)) Roll(effect);
        return _rolls[effect];
    }

    public void Roll(SkillEffect effect) => _rolls[effect] = Formulas.Random.NextSingle();

    /// <summary>Activates the skill, or marks it as activated again.</summary>
    protected void BeginActivation()
    {
        if (Activated)
        {
            ActivationResponse = ActivatedThisTurn = true;
            return;
        }
        Activated = true;
        TurnActivated = TurnCount;
        FixTurns();
    }

    /// <summary>Stores the duration of each effect, since formulas may have other results later.</summary>
    private void FixTurns()
    {
        foreach (var effect in SkillDesc.SkillEffects!)
        {
            int turns = effect.ExTurns;
            _staticTurns[effect] = effect.Type == SkillEffectType.ActiveTurns ? OrEndless(turns) : turns == 0 ? int.MaxValue : turns;
        }
    }

    private static int OrEndless(int turns) => turns < 0 ? int.MaxValue : turns;

    // --- Effects for the controller

    public void AddBattleActivation(ConsumableBattleMechanic mechanic) => _battleActivations.Add(mechanic);

    /// <summary>Whether there are activations that are not being resolved yet.</summary>
    public bool HasBattleActivations => _battleActivations.Count > _takenActivations;

    /// <summary>Returns a copy of the queued activations.</summary>
    public List<ConsumableBattleMechanic> GetBattleActivations() => [.. _battleActivations];

    /// <summary>Returns the activations to resolve now. Others that resolve the skill meanwhile don't get them again.</summary>
    public List<ConsumableBattleMechanic> TakeBattleActivations()
    {
        var activations = _battleActivations[_takenActivations..];
        _takenActivations = _battleActivations.Count;
        return activations;
    }

    public void ClearBattleActivations()
    {
        _battleActivations.Clear();
        _takenActivations = 0;
    }

    /// <summary>Raises a named event for views and other skills.</summary>
    public void AddProxyEvent(string eventName)
    {
        var effect = SkillEffect.GetSkillEffect(SkillEffectType.Event);
        effect.Event = eventName;
        AddBattleActivation(new(effect, this));
    }

    /// <summary>Runs the skill's initial effects, which need no trigger.</summary>
    /// <returns>Whether there were any.</returns>
    public bool Initialize()
    {
        using (Formulas.Push(this)) return AddConsumableInitializations();
    }

    protected bool AddConsumableInitializations()
    {
        if (SkillDesc.Initializers is not { Count: > 0 } initializers) return false;
        ActivatedThisTurn = true;
        try
        {
            AddProxyEvent(ConfigConstants.Initialize);
            foreach (var effect in initializers) Consume(effect);
        }
        finally { ActivatedThisTurn = false; }
        return true;
    }

    /// <summary>Queues the effects on activation, and again at the start of each turn. Instances only do this once.</summary>
    protected void AddConsumableActivations()
    {
        if (IsInstance && !ActivatedThisTurn) return;
        // Queue the announcement first. It can be anywhere in the list, since texts refer to effects by index.
        foreach (var effect in BattleSkillEffects)
            if (effect.Type == SkillEffectType.Announce) Consume(effect);
        foreach (var effect in BattleSkillEffects)
            if (effect.Type != SkillEffectType.Announce) Consume(effect);
    }

    private void Consume(SkillEffect effect)
    {
        if (!string.IsNullOrEmpty(effect.Event) && effect.Type is not (SkillEffectType.Event or SkillEffectType.FlyOff)) AddProxyEvent(effect.Event);
        if (GetEffectMap().TryGetValue(effect.Type, out var handler)) handler(this, effect);
    }

    // --- Ends

    /// <summary>The number of calls of <see cref="Reset"/>.</summary>
    public int ResetCount { get; private set; }

    /// <summary>Deactivates the skill and its children. Kills instances, and sub-skills without their own lifetime.</summary>
    /// <returns>Whether one of them was activated.</returns>
    public bool Reset()
    {
        _rolls.Clear();
        ResetCount++;
        var wasActivated = Activated;
        if (wasActivated)
        {
            ClearBattleActivations();
            AddProxyEvent(ConfigConstants.Deactivate);
        }
        Activated = ActivationResponse = ActivatedThisTurn = false;
        TurnCount = 0;
        LastGemCount = 0;
        LastDamage = 0;
        LastAttack = 0;
        (LastTarget, GemsPicked, Flyoff) = (null, false, "");
        PickedGems.Clear();
        CandidateGems.Clear();
        foreach (var child in Children.ToArray()) wasActivated |= child.Reset();
        if (IsInstance || (IsSubSkill && LifeTurns <= 0)) Kill();
        return wasActivated;
    }

    /// <summary>Deactivates the skill like <see cref="Reset"/>, because of another skill.</summary>
    public bool Dispel()
    {
        if (!Reset()) return false;
        ClearBattleActivations();
        AddProxyEvent(ConfigConstants.Dispel);
        return true;
    }

    // --- Waits

    /// <summary>Adds a routine that must end before the skill continues. Null is ignored.</summary>
    public void AddMechanicsWait(Routine? handle) => _mechanicsWaits.Enqueue(handle);

    public IEnumerator DrainMechanicWaits()
    {
        while (_mechanicsWaits.TryDequeue(out var handle))
            if (handle is not null) yield return handle;
    }
}
