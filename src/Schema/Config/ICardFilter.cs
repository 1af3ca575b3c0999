namespace QV.Config;

/// <summary>Something that players pick to narrow a list of cards. What it says nothing about, it doesn't match.</summary>
public interface ICardFilter : IEquatable<ICardFilter>
{
    LocalizedString Display { get; }
    Asset? IconAsset { get; }

    bool MatchesHero(Profile.Hero hero) => false;

    /// <summary>Gambits too.</summary>
    bool MatchesRelic(Profile.Relic relic) => false;

    bool MatchesScroll(Scroll scroll) => false;
}
