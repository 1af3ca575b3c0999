using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists all skins. Those that the player doesn't own are grey.</summary>
public sealed class SkinListSceneController : CardListSceneController<SkinListSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString SKIN_LIST_NOTHING = LocalizedString.Create("SKIN_LIST_NOTHING", "There are no skins yet");

    private CardTableSection _section = null!;

    [Set] public required CardTableHead SkinsHeader { get; init; }

    private static CardFilterManager Filters => CardFilterManager.Instance;

    protected override TeamSegmentedBar? TeamTab => TeamSegmentedBar.Skins;

    protected override IEnumerable<CardTableSection> CreateSections()
    {
        _section = new()
        {
            Header = SkinsHeader.Object,
            Spec = Filters.GetSkinFilterSpec(),
            NothingOwned = $"{SKIN_LIST_NOTHING}",
            SetupCard = (card, skin) => SkinCards.Setup(card, (Skin)skin, isYou: true, OnSkinCardPressed)
        };
        _section.Filter();
        Cards.SetupHead(SkinsHeader, _section, static () => $"{LocalizedCardStrings.SKIN_SECTION_HEADER_TITLE_FORMAT}", CardFilterModalModel.SORT_SKINS,
            Filters.SetSkinFilterSpec);
        return [_section];
    }

    private void OnSkinCardPressed(Skin skin)
    {
        Skin[] skins = [.. _section.Cards.Cast<Skin>()];
        SceneManager.Instance.PushScene(new SkinDetailsModel
        {
            Skins = skins,
            SkinIndex = Array.IndexOf(skins, skin),
            ContextType = SkinDetailsModel.SkinContext.Inventory,
            ClearNewSkins = true,
            IsYou = true
        });
    }
}
