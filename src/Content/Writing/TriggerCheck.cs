using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds triggers that wait for a phase of the battle that doesn't exist, or for an event that no skill raises.</summary>
internal static class TriggerCheck
{
    /// <summary>The events that skills raise themselves, for the other skills of the same hero or enemy.</summary>
    private static readonly string[]
        OfHeroes = [ConfigConstants.Initialize, ConfigConstants.Activate, ConfigConstants.TurnBegin, ConfigConstants.HeroAttack],
        OfEnemies =
        [
            ConfigConstants.Initialize, ConfigConstants.TurnBegin, ConfigConstants.EnemyAttack, ConfigConstants.TurnEnd, ConfigConstants.Death,
            ConfigConstants.LoadSkeleton, ConfigConstants.UnloadSkeleton, nameof(SkillEffectType.Blind), nameof(SkillEffectType.Dodge),
        ];

    /// <param name="turns">The state machine of battles. Its states are the phases.</param>
    public static IEnumerable<string> Check(Data data, MachineGraph turns)
    {
        var records = Members.Walk(data).ToList();
        var named = records.Select(static entry => (entry.Record as SkillEffect)?.Event).OfType<string>().ToHashSet();
        foreach (var (place, record) in records)
        {
            if (record is not ISkillTrigger trigger) continue;
            foreach (var phase in trigger.Phases ?? [])
                if (turns.Find(phase) is null)
                    yield return $"{place}.Phases: there is no phase \"{phase}\"{Guess.For(phase, turns.States.Select(static state => state.Name))}";
            if (trigger is not { Kind: SkillTriggerType.OnEvent, Condition: var name }) continue;
            string[] events = [.. named, .. record is EnemySkillTrigger ? OfEnemies : OfHeroes];
            if (!events.Contains(name ?? "")) yield return $"{place}.Condition: no skill raises \"{name}\"{Guess.For(name ?? "", events)}";
        }
    }
}
