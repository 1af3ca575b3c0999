using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The root of an effect of a hero or a skill. State machines below it play the effect; this view sets
/// their variables, sends them events and waits for them. They are disabled while idle, for performance.
/// </summary>
public sealed class SkillFXView : Component
{
    private readonly List<Machine> _machines = [];

    /// <summary>The indexes of the machines that take part in attacks.</summary>
    private readonly Dictionary<Machine, int> _machineIndex = [];

    /// <summary>The number of copies of each child with a machine, so that the effect can show several targets simultaneously.</summary>
    [Set] public int InstantiateChildren { get; init; } = 1;

    public bool MachineActive
    {
        get
        {
            foreach (var machine in _machines)
                if (machine.IsAlive() && machine.Enabled) return true;
            return false;
        }
    }

    /// <summary>Sets a variable in all machines. Null is ignored.</summary>
    public void Set(string name, object? value)
    {
        if (value is null) return;
        foreach (var machine in _machines) machine.SetMachineVar(name, value);
    }

    /// <summary>Sets a different value in each copy, by index.</summary>
    public void Map(string name, IReadOnlyList<object?> values)
    {
        foreach (var (machine, index) in _machineIndex)
            if (index < values.Count && values[index] is { } value) machine.SetMachineVar(name, value);
    }

    /// <summary>The variable of that name in the first machine in which it is set.</summary>
    public SceneObject? GetSceneObject(string name) =>
        _machines.Select(machine => machine.GetMachineVar(name)).OfType<SceneObject>().FirstOrDefault(static target => target.IsAlive());

    public bool HasEvent(string name) => _machines.Exists(machine => machine.Graph.Handles(name));

    // --- Attacks

    /// <summary>Uses the first idle machine, so that several hits can play simultaneously.</summary>
    public IEnumerator SkillAttackFX(SceneObject enemyView, GamerAttackData attack)
    {
        while (this.IsAlive() && _machineIndex.Count > 0)
        {
            if (_machineIndex.Keys.FirstOrDefault(static machine => machine.IsAlive() && !machine.Enabled) is { } free)
            {
                yield return Play([free], "Attack", machine => Prepare(machine, enemyView, attack));
                yield break;
            }
            yield return null;
        }
    }

    /// <param name="attacks">One for each enemy, in the same order.</param>
    public IEnumerator SkillAttackFX(IReadOnlyList<SceneObject> enemyViews, IReadOnlyList<GamerAttackData> attacks)
    {
        while (MachineActive) yield return null;
        var machines = _machineIndex.Where(entry => entry.Value < enemyViews.Count).Select(static entry => entry.Key).ToList();
        yield return Play(machines, "Attack", machine => Prepare(machine, enemyViews[_machineIndex[machine]], attacks[_machineIndex[machine]]));
    }

    private void Prepare(Machine machine, SceneObject enemyView, GamerAttackData attack)
    {
        machine.SetMachineVar("enemyView", enemyView);
        SetAffinity(machine.Object, attack.Affinity);
        PrepareSkillAttack(machine, attack);
    }

    /// <summary>Sets the variables of an attack in a machine.</summary>
    public void PrepareSkillAttack(Machine machine, GamerAttackData attack)
    {
        var data = ConfigManager.Data;
        var affinity = data.Affinities.GetValueOrDefault(attack.Affinity);
        var format = data.GetFlyoffFormat(
            attack.FlyoffStyle ?? FlyoffFormat.NoStyle, attack.FlyoffPoints, attack.Affinity,
            attack is { Enemy: { } enemy, IgnoresAffinities: false } ? enemy.AffinityId : AffinityID.Any,
            attack.IsBlocked, attack.IsEvaded, attack.IsDefended)!;
        machine.SetMachineVar("flyoffFormat", format.FlyoffFormatId);
        machine.SetMachineVar("particleText", TextOf(attack, format));
        machine.SetMachineVar("intensity", attack.AffinityAttackMultiplier);
        machine.SetMachineVar("damage", attack.FlyoffPoints);
        machine.SetMachineVar("critical", attack.IsCritical);
        machine.SetMachineVar("blocked", attack.IsBlocked);
        machine.SetMachineVar("defended", attack.IsDefended);
        machine.SetMachineVar("skill", attack.IsSkill);
        machine.SetMachineVar("affinity", $"{affinity?.Display}");
        machine.SetMachineVar("affinityId", (int)attack.Affinity);
        if (affinity is not null) machine.SetMachineVar("color", attack.Affinity.GetTextColor());
    }

    private static string TextOf(GamerAttackData attack, FlyoffFormat format)
    {
        if (attack.FlyoffPoints == 0 && format.FlyoffFormatId == FlyoffFormat.DefaultKey) return "";
        var skill = attack is { IsSkill: true, Source: { } source } ? source.Display : "";
        var text = attack.FlyoffStyle == GamerAttackData.OldFlyoff
            ? WordedText.Fill(NamedFormat.Number(attack.Flyoff ?? "", "damage", "heroaffinity", "skill"), otherwise: "{0:N0}",
                attack.FlyoffPoints, attack.Affinity.GetDisplay(), skill)
            : format.Format(attack.FlyoffPoints, attack.Affinity, skill);
        return attack.IsCritical ? text + "!" : text;
    }

    // --- Other events

    public IEnumerator ActivateSkillFX() => Broadcast("SkillActivated");

    public IEnumerator SkillReadyFX() => Broadcast("SkillReady");

    public IEnumerator SkillChargedFX() => Broadcast("SkillCharged");

    public IEnumerator SkillResetFX() => Broadcast("SkillReset");

    /// <summary>Plays an event on the machines that support it.</summary>
    /// <param name="context">Gets the status icon that the effect has created. If it already has one, the new icon is removed.</param>
    public IEnumerator SkillFXEvent(string eventName, Dictionary<string, object?>? context)
    {
        while (MachineActive) yield return null;
        yield return Play(_machines.FindAll(machine => machine.IsAlive() && machine.Graph.Handles(eventName)), eventName);
        if (context is null) yield break;
        foreach (var machine in _machines)
        {
            if (!machine.IsAlive() || (machine.GetMachineVar("Icon") as SceneObject).Live() is not { } icon) continue;
            var currentIcon = context.GetValueOrDefault("Icon");
            if (currentIcon is null && context.ContainsKey("sprite")) context["Icon"] = icon;
            else if (currentIcon is not null && currentIcon != icon) icon.Destroy();
        }
    }

    private IEnumerator Broadcast(string eventName)
    {
        while (MachineActive) yield return null;
        yield return Play(_machines.FindAll(static machine => machine.IsAlive()), eventName);
    }

    /// <summary>Enables the machines and sends them the event in one frame. Disables them again when all have ended.</summary>
    private IEnumerator Play(List<Machine> machines, string eventName, Action<Machine>? prepare = null)
    {
        if (!this.IsAlive()) yield break;
        var routines = new List<Routine>();
        try
        {
            foreach (var machine in machines)
            {
                if (!machine.IsAlive()) continue;
                machine.Enabled = true;
                prepare?.Invoke(machine);
                this.Launch(this.DispatchBridgedEvent(machine, eventName), routines);
            }
            foreach (var wait in routines) yield return wait;
        }
        finally
        {
            foreach (var machine in machines)
                if (machine.IsAlive()) machine.Enabled = false;
        }
    }

    private static void SetAffinity(SceneObject effect, AffinityID affinity)
    {
        effect.SendDown("SetColor", affinity.GetBaseColor());
        effect.SendDown("SetAffinityMaterial", affinity);
    }

    // --- Creation

    protected override void OnCreated()
    {
        if (InstantiateChildren > 1)
            foreach (var child in Object.Children.Where(static child => child.Get<Machine>() is not null).ToList()) CopyChild(child);
        else
            foreach (var machine in Object.GetAllBelow<Machine>()) SetIndex(machine, 0);
        Object.CollectBelow(_machines, inactiveToo: true);
        foreach (var machine in _machines)
        {
            machine.Enabled = false;
            // The target reads the attack's data from this object.
            machine.SetMachineVar("self", machine.Object);
        }
    }

    private void CopyChild(SceneObject child)
    {
        SetIndex(child.Need<Machine>(), 0);
        for (var i = 1; i < InstantiateChildren; i++)
        {
            var copy = child.Copy(Object);
            copy.Name = $"{child.Name} ({i})";
            SetIndex(copy.Need<Machine>(), i);
        }
        child.Name += " (0)";
    }

    private void SetIndex(Machine machine, int index)
    {
        _machineIndex[machine] = index;
        machine.SetMachineVar("index", index);
    }
}
