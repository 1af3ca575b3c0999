using System.Collections;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the players who can help with a mission. A tap on one leads on.</summary>
public abstract class AllySelectionController<TModel> : SceneController<TModel> where TModel : AllySelectionModel
{
    private AllyLists? _allies;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of objects that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    /// <summary>Null for missions that only friends and guild members can help with.</summary>
    protected virtual IReadOnlyCollection<SocialBasicInfo>? Strangers => null;

    public override IEnumerator SetupAssetDependencies()
    {
        AllyLists.LoadAssets(AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _allies = new(TableRect, PrefabContainer, AssetLoader, Model, Choose);
        _allies.Setup([.. Head()], Strangers, Model.HeroSortSpec);
        Model.HeroSortSpec = _allies.Spec;
        var bar = NavigationBar;
        bar.SetupNavigationItems(
            _ => BackButtonCallback(), "", sortFilterButtonAction: _ => _allies.OpenFilter(bar.UpdateSortIcon), isSortOn: _allies.Spec.HasSetFilters);
        ShowHeading(bar);
        StartRoutine(SetupTutorial());
        yield return _allies.Show();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    /// <summary>Returns the sections above the lists.</summary>
    protected abstract IEnumerable<ITableDataSourceSectionProvider> Head();

    protected abstract void ShowHeading(NavigationBar bar);

    /// <summary>Called when the player taps somebody who can help now.</summary>
    protected abstract void Choose(SocialBasicInfo ally);

    protected override void OnDestroyed()
    {
        _allies?.Destroy();
        base.OnDestroyed();
    }
}
