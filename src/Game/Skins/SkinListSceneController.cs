using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists all skins. Those that the player doesn't own are grey.</summary>
public sealed class SkinListSceneController : SceneController<SkinListSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString SKIN_LIST_NOTHING = LocalizedString.Create("SKIN_LIST_NOTHING", "There are no skins yet");

    private CardTableSection _section = null!;

    [Set] public required CardTable Cards { get; init; }
    [Set] public required CardTableHead SkinsHeader { get; init; }

    private static CardFilterManager Filters => CardFilterManager.Instance;

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        yield return ChromeManager.Instance.SetToTeamSegmentedBar(Model!.NavigationBarContext, TeamSegmentedBar.Skins);
        _section = new()
        {
            Header = SkinsHeader.Object,
            Spec = Filters.GetSkinFilterSpec(),
            NothingOwned = $"{SKIN_LIST_NOTHING}",
            SetupCard = (card, skin) => SkinCards.Setup(card, (Skin)skin, isYou: true, OnSkinCardPressed)
        };
        _section.Filter();
        Cards.SetupHead(SkinsHeader, _section, static () => $"{LocalizedCardStrings.SKIN_SECTION_HEADER_TITLE_FORMAT}", CardFilterModalModel.SORT_SKINS,
            Scene.SkinList, Filters.SetSkinFilterSpec);
        Cards.Sections.Add(_section);
        Cards.Reload();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome!.TabBar.SetupTabTutorials();
        yield return base.SetupTutorial();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    public override void ControllerDidDisappear() => Cards.Recycle();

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
