using QV.Config;

namespace QV;

/// <summary>Tells which cards a battle accepts. Without a battle, it is all of them.</summary>
public static class SituationExtensions
{
    /// <summary>Whether a hero was already used in a battle that allows each card only once.</summary>
    public static bool HasUsed(this ISituationProvider? battle, Profile.Hero hero) =>
        battle is IRestrictedSituationProvider restricted && restricted.CardIsAvailable(hero);

    /// <inheritdoc cref="HasUsed(ISituationProvider, Profile.Hero)"/>
    public static bool HasUsed(this ISituationProvider? battle, Profile.Relic relic) =>
        battle is IRestrictedSituationProvider restricted && restricted.CardIsAvailable(relic);

    /// <summary>Whether a card of any kind was already used in a battle that allows each only once. Scrolls can always be used again.</summary>
    public static bool HasUsed(this ISituationProvider? battle, object item) => item switch
    {
        Profile.Hero hero => battle.HasUsed(hero),
        Profile.Relic relic => battle.HasUsed(relic),
        _ => false,
    };

    /// <summary>Returns why a relic has no effect in a team that attacks, or null if it has one. Such relics can be taken out, but not added.</summary>
    public static string? FindObstacle(this Relic relic, ISituationProvider? battle) =>
        relic.IsGuildWarDefenderRelic ? $"{LocalizedCardStrings.DEFENDERS_ONLY}"
        : relic.AppliesTo(battle) ? null : $"{LocalizedCardStrings.RELIC_ADD_WRONG_SITUATION}";

    /// <summary>Whether a relic or scroll has an effect for the attackers.</summary>
    public static bool AppliesTo(this IGear gear, ISituationProvider? battle) =>
        battle is null || Situation.SkillAppliesToSituations(gear.GearSituation?.SituationIds, battle.GetAttackerSituationIds());
}
