using QV.Config;
using Vantorial.Engine;
using ButtonType = QV.RelicDetailsSceneModel.ButtonType;

namespace QV;

/// <summary>Lists the player's relics and gambits.</summary>
public sealed class GearListSceneController : CardListSceneController<GearListSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString YOU_NO_RELICS = LocalizedString.Create("YOU_NO_RELICS", "You do not own any relics");
    private static readonly LocalizedString YouNoGambits = LocalizedString.CreateString("You do not own any gambits");

    /// <summary>Shows the number of items and the capacity.</summary>
    [Set] public required SceneObject CapacityInfoRow { get; init; }
    [Set] public required Label CapacityText { get; init; }

    [Set] public required CardTableHead RelicsHeader { get; init; }
    [Set] public required CardTableHead GambitsHeader { get; init; }

    private static CardFilterManager Filters => CardFilterManager.Instance;

    protected override TeamSegmentedBar? TeamTab => TeamSegmentedBar.Gear;

    protected override IEnumerable<CardTableSection> CreateSections()
    {
        var (settings, player) = (ConfigManager.Data.Settings, ProfileManager.Player);
        var (relics, gambits) = (player.RelicsIter.Count(), player.GambitsIter.Count());
        CapacityText.Text = settings.HideGambits
            ? LocalizedCardStrings.GEAR_SECTION_HEADER_TITLE_NO_GAMBITS.Format(relics, settings.MaxRelics)
            : LocalizedCardStrings.GEAR_SECTION_HEADER_TITLE.Format(relics + gambits, settings.MaxRelics);

        yield return new() { Content = CapacityInfoRow };
        yield return Section(RelicsHeader, LocalizedCardStrings.RELIC_SECTION_HEADER_TITLE, Filters.GetRelicFilterSpec(),
            CardFilterModalModel.SORT_RELICS, YOU_NO_RELICS, Filters.SetRelicFilterSpec);
        if (!settings.HideGambits)
            yield return Section(GambitsHeader, LocalizedCardStrings.GAMBIT_SECTION_HEADER_TITLE, Filters.GetGambitFilterSpec(),
                CardFilterModalModel.SORT_GAMBITS, YouNoGambits, Filters.SetGambitFilterSpec);
    }

    private CardTableSection Section(CardTableHead head, LocalizedString title, CardFilterSpec spec, LocalizedString sortTitle, LocalizedString nothingOwned,
        Action<CardFilterSpec> store)
    {
        CardTableSection section = null!;
        section = new()
        {
            Header = head.Object,
            Spec = spec,
            NothingOwned = $"{nothingOwned}",
            SetupCard = (card, relic) => card.Button.Setup(_ => OnCardPressed(section, (Profile.Relic)relic))
        };
        section.Filter();
        Cards.SetupHead(head, section, () => $"{title}", sortTitle, store);
        return section;
    }

    private static void OnCardPressed(CardTableSection section, Profile.Relic relic)
    {
        Profile.Relic[] relics = [.. section.Cards.Cast<Profile.Relic>()];
        SceneManager.Instance.PushScene(new RelicDetailsSceneModel
        {
            Relics = relics,
            RelicIndex = Array.IndexOf(relics, relic),
            BottomButtons = [ButtonType.PowerUp, ButtonType.Sell]
        });
    }
}
