using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the skins of one hero.</summary>
public sealed class SkinDetailsListSceneController : SceneController<SkinDetailsListSceneModel>
{
    [Set] public required CardTable Cards { get; init; }

    public override SceneModel DebugSceneModel()
    {
        var hero = ProfileManager.Player!.Heroes!.Values.First();
        return SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(hero.ConfigHeroId), hero, isYou: true);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        yield return CardUtil.WaitForSeenItems();
        Cards.Sections.Add(new() { Cards = Model!.Skins, SetupCard = (card, skin) => SkinCards.Setup(card, (Skin)skin, Model.IsYou, OnSkinCardPressed) });
        Cards.Reload();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidDisappear() => Cards.Recycle();

    private void OnSkinCardPressed(Skin skin) => SceneManager.Instance.PushScene(new SkinDetailsModel
    {
        Skins = Model!.Skins, SkinIndex = Array.IndexOf(Model.Skins, skin), OriginalHero = Model.OriginalHero, ContextType = SkinDetailsModel.SkinContext.Hero,
        ClearNewSkins = true, IsYou = Model.IsYou,
    });
}
