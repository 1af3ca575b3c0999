namespace QV;

public static class SituationExtensions
{
    /// <summary>Whether a hero was already used in a battle that allows each card only once.</summary>
    public static bool HasUsed(this ISituationProvider? battle, Profile.Hero hero) => battle is IRestrictedSituationProvider restricted && restricted.CardIsAvailable(hero);

    /// <inheritdoc cref="HasUsed(ISituationProvider, Profile.Hero)"/>
    public static bool HasUsed(this ISituationProvider? battle, Profile.Relic relic) => battle is IRestrictedSituationProvider restricted && restricted.CardIsAvailable(relic);
}
