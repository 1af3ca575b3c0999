namespace QV.Config;

/// <summary>A criterion to filter a list of cards. By default, nothing matches.</summary>
public interface ICardFilter : IEquatable<ICardFilter>
{
    LocalizedString Display { get; }
    Asset? IconAsset { get; }

    bool MatchesHero(Profile.Hero hero) => false;

    /// <summary>Also used for gambits.</summary>
    bool MatchesRelic(Profile.Relic relic) => false;

    bool MatchesScroll(Scroll scroll) => false;
}
