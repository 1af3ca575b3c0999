using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A collection of many heroes that can be scrolled, filtered and sorted.</summary>
public sealed class CardListPage : Component, ITableDataSource
{
    private List<Profile.Hero> _shown = [];
    private Vantorial.Engine.Scene[] _others = [];

    [Set] public required TableRect Table { get; init; }
    [Set] public required ChromeCardManager Cards { get; init; }
    [Set] public required Label Count { get; init; }
    [Set] public int Heroes { get; init; } = 500;

    public CardFilterSpec Spec { get; private set; } = null!;

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => _shown.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => new(88, 142);
    public SceneObject Item(TableRect tableRect, int section, int index) => Cards.CardForHero(_shown[index], source: this).Object;
    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => obj.Need<HeroCard>().Destroy();

    public void Filter() => CardFilterModalModel.Open(Spec, CardFilterModalModel.SORT_HEROES).Then(this, changed =>
    {
        Spec.CopySettings(changed);
        ShowHeroes();
    });

    public void ShowHeroes()
    {
        _shown = Spec.FilterHeroes();
        Count.Text = Util.Format("{0:N0} heroes", _shown.Count);
        Table.ReloadDataAndUI();
    }

    protected override void OnCreated() => _others = [.. World.Scenes, Object.Scene];

    protected override void OnFirstFrame()
    {
        var data = ShippedContent.Load();
        ConfigManager.Instance.Use(data);
        var purse = new OrderedMap<string, Profile.Currency>();
        foreach (var (id, currency) in data.Currencies) purse[id] = new(id, currency.RechargeRate, 100, 100);
        ProfileManager.Instance.ApplyUpdate(new() { Currencies = purse, NewHeroes = ["3", "14"] });

        var kinds = data.Heroes.Values.Where(kind => !kind.HideInUi).ToArray();
        var heroes = new List<Profile.Hero>();
        for (var i = 0; i < Heroes; i++)
        {
            var kind = kinds[i * 7 % kinds.Length];
            var hero = Profile.Hero.TempHero(data, kind.HeroId!, 0, i * 13 % (kind.LevelMax + 1), i % 9 == 0 ? 1 : 0, null);
            hero.HeroId = $"{i}";
            heroes.Add(hero);
        }
        Spec = CardFilterSpec.SpecForHeroes(heroes);
        Cards.SetupCards();
        Cards.OptimizeAllPoolsForUI(6, Table.Rect);
        Table.DataSource = this;
        Table.LineSpacing = 26;
        ShowHeroes();
    }

    /// <summary>Closes open dialogs together with the page.</summary>
    protected override void OnDestroyed()
    {
        foreach (var scene in World.Scenes.Except(_others).ToArray()) scene.Unload();
    }
}
