using QV.Profile;

namespace QV;

/// <summary>A battle for which some cards can't be chosen.</summary>
public interface IRestrictedSituationProvider : ISituationProvider
{
    /// <returns>True if the hero is barred, for example because he was used before.</returns>
    bool CardIsAvailable(Hero hero);

    /// <inheritdoc cref="CardIsAvailable(Hero)"/>
    bool CardIsAvailable(Relic relic);
}
