using QV.Config;

namespace QV;

/// <summary>Stores the player's sort and filter settings for each kind of list until the game exits.</summary>
public sealed class CardFilterManager : Singleton<CardFilterManager>
{
    private readonly Dictionary<string, CardFilterSpec> _specs = [];
    private CardFilterSpec? _allyFilter;

    private static Profile.Player Player => ProfileManager.Player;

    // --- Each screen reads the filter of its kind, and writes back the changes that the player makes in the filter window.

    public CardFilterSpec GetHeroFilterSpec() => Get(nameof(NewHeroFilter), NewHeroFilter);
    public CardFilterSpec GetRelicFilterSpec() => Get(nameof(NewRelicFilter), NewRelicFilter);
    public CardFilterSpec GetGambitFilterSpec() => Get(nameof(NewGambitFilter), NewGambitFilter);
    public CardFilterSpec GetScrollFilterSpec() => Get(nameof(NewScrollFilter), NewScrollFilter);
    public CardFilterSpec GetSkinFilterSpec() => Get(nameof(NewSkinFilter), NewSkinFilter);
    public CardFilterSpec GetHeroPowerUpFilterSpec() => Get(nameof(NewHeroPowerUpFilter), NewHeroPowerUpFilter);
    public CardFilterSpec GetRelicPowerUpFilterSpec() => Get(nameof(NewRelicPowerUpFilter), NewRelicPowerUpFilter);

    public void SetHeroFilterSpec(CardFilterSpec spec) => GetHeroFilterSpec().CopySettings(spec);
    public void SetRelicFilterSpec(CardFilterSpec spec) => GetRelicFilterSpec().CopySettings(spec);
    public void SetGambitFilterSpec(CardFilterSpec spec) => GetGambitFilterSpec().CopySettings(spec);
    public void SetScrollFilterSpec(CardFilterSpec spec) => GetScrollFilterSpec().CopySettings(spec);
    public void SetSkinFilterSpec(CardFilterSpec spec) => GetSkinFilterSpec().CopySettings(spec);
    public void SetHeroPowerUpFilterSpec(CardFilterSpec spec) => GetHeroPowerUpFilterSpec().CopySettings(spec);
    public void SetRelicPowerUpFilterSpec(CardFilterSpec spec) => GetRelicPowerUpFilterSpec().CopySettings(spec);

    /// <param name="allies">Heroes of other players.</param>
    /// <param name="defaults">Whether to discard the player's earlier settings.</param>
    public CardFilterSpec GetAllyFilterSpec(List<Profile.Hero> allies, bool defaults)
    {
        var spec = NewAllyFilter(allies);
        if (!defaults && _allyFilter is not null) spec.CopySettings(_allyFilter);
        return _allyFilter = spec;
    }

    public void SetAllyFilterSpec(CardFilterSpec spec) => _allyFilter = spec;

    // --- New filters

    public static CardFilterSpec NewHeroFilter() => CardFilterSpec.SpecForHeroes([.. Player.HeroesIter]);

    /// <summary>Returns a filter for the leaders of other players. Whoever was online last comes first.</summary>
    public static CardFilterSpec NewPlayerFilter(List<Profile.Hero> leaders)
    {
        var spec = CardFilterSpec.SpecForHeroes(leaders);
        spec.SortTypes.Insert(0, SortType.LastOnline);
        spec.SortTypes.Remove(SortType.ObtainDate);
        spec.SetSortType(SortType.LastOnline, makeDefault: true);
        (spec.ShowEvolvableFilter, spec.ShowSkinnableFilter, spec.CustomHeroLastOnlineSort) = (false, false, CardFilterSpec.SortByLastOnline);
        return spec;
    }

    /// <summary>Like <see cref="NewPlayerFilter"/>, for players who can help. By default, those who can't help now are hidden.</summary>
    public static CardFilterSpec NewAllyFilter(List<Profile.Hero> allies)
    {
        var spec = NewPlayerFilter(allies);
        (spec.ShowUnavailableFilter, spec.CustomHeroPreSort) = (true, CardFilterSpec.SortByCooldowns);
        spec.Select(CardFilterType.Unavailable, FilterBoolean.False);
        return spec;
    }

    public static CardFilterSpec NewRelicFilter() => WithAge(CardFilterSpec.SpecForRelics([.. Player.RelicsIter]));

    public static CardFilterSpec NewGambitFilter() => WithAge(CardFilterSpec.SpecForGambits([.. Player.GambitsIter]));

    public static CardFilterSpec NewScrollFilter() => CardFilterSpec.SpecForScrolls(Player.ScrollsList);

    public static CardFilterSpec NewSkinFilter() =>
        CardFilterSpec.SpecForSkins([.. ConfigManager.Data.Skins.Values.Where(static skin => !skin.HideInUi || SkinUtil.HasUnlockedSkin(skin.SkinId))]);

    /// <summary>The weakest cards come first, since they are the usual materials.</summary>
    public static CardFilterSpec NewHeroPowerUpFilter() => Upwards(CardFilterSpec.SpecForHeroes([.. Player.HeroesIter]));

    /// <inheritdoc cref="NewHeroPowerUpFilter"/>
    public static CardFilterSpec NewRelicPowerUpFilter() => Upwards(CardFilterSpec.SpecForRelics([.. Player.RelicsIter]));

    private static CardFilterSpec WithAge(CardFilterSpec spec)
    {
        spec.SortTypes.Add(SortType.ObtainDate);
        return spec;
    }

    private static CardFilterSpec Upwards(CardFilterSpec spec)
    {
        spec.SetSortOrder(SortOrder.Ascending, makeDefault: true);
        return spec;
    }

    /// <summary>Recreates the filter when the account, its cards or the configuration may have changed. The player's settings are kept.</summary>
    private CardFilterSpec Get(string kind, Func<CardFilterSpec> make)
    {
        var revision = HashCode.Combine(Player.BasicInfo?.GamerId, ProfileManager.PlayerRevision, ConfigManager.Rev);
        var previous = _specs.GetValueOrDefault(kind);
        if (previous?.Identifier == revision) return previous;
        var spec = make();
        spec.Identifier = revision;
        if (previous is not null) spec.CopySettings(previous);
        return _specs[kind] = spec;
    }
}
