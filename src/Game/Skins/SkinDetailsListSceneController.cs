using QV.Config;

namespace QV;

/// <summary>Lists the skins of one hero.</summary>
public sealed class SkinDetailsListSceneController : CardListSceneController<SkinDetailsListSceneModel>
{
    public override SceneModel DebugSceneModel()
    {
        var hero = ProfileManager.Player.Heroes!.Values.First();
        return SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(hero.ConfigHeroId), hero, isYou: true);
    }

    protected override IEnumerable<CardTableSection> CreateSections() =>
        [new() { Cards = Model.Skins, SetupCard = (card, skin) => SkinCards.Setup(card, (Skin)skin, Model.IsYou, OnSkinCardPressed) }];

    private void OnSkinCardPressed(Skin skin) => SceneManager.Instance.PushScene(new SkinDetailsModel
    {
        Skins = Model.Skins, SkinIndex = Array.IndexOf(Model.Skins, skin), OriginalHero = Model.OriginalHero, ContextType = SkinDetailsModel.SkinContext.Hero,
        ClearNewSkins = true, IsYou = Model.IsYou,
    });
}
