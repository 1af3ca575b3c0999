using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class CardFilterTests : ScreenTest
{
    private readonly CardFilterSpec _spec;

    public CardFilterTests() => _spec = CardFilterSpec.SpecForHeroes([Hero("r2_fire_warden", 5), Hero("r1_fire_seer", 9), Hero("r1_dark_moth", 3)]);

    private string Shown => string.Join(' ', _spec.FilterHeroes().Select(hero => $"{hero.ConfigHeroId[3..]}:{hero.Level}"));

    [Theory]
    [InlineData(SortType.Level, SortOrder.Descending, "fire_seer:9 fire_warden:5 dark_moth:3")]
    [InlineData(SortType.Level, SortOrder.Ascending, "dark_moth:3 fire_warden:5 fire_seer:9")]
    // Ties are sorted by name: Tansy Wick, Pip Moonmoth, Cinder Poll.
    [InlineData(SortType.LastOnline, SortOrder.Descending, "fire_warden:5 dark_moth:3 fire_seer:9")]
    public void Heroes_are_listed_in_the_selected_order(SortType type, SortOrder order, string shown)
    {
        (_spec.SelectedSortType, _spec.SortOrder) = (type, order);
        Assert.Equal(shown, Shown);
    }

    [Theory]
    [InlineData(SortOrder.Ascending)]
    [InlineData(SortOrder.Descending)]
    public void Equal_cards_keep_their_order(SortOrder order)
    {
        var copies = Enumerable.Range(0, 50).Select(static _ => Hero("r1_dark_moth", 1)).ToList();
        var spec = CardFilterSpec.SpecForHeroes(copies);
        (spec.SelectedSortType, spec.SortOrder) = (SortType.Power, order);
        Assert.Equal(copies, spec.FilterHeroes());
    }

    [Fact]
    public void Filters_are_combined_and_kept_for_other_lists_that_support_them()
    {
        var affinity = _spec.FilterTypes.Single(row => row.FilterType == FilterType.Affinity);
        _spec.Select(CardFilterType.Evolvable, FilterBoolean.False);
        Assert.False(_spec.HasSetFilters);
        _spec.Select(affinity, Data.Affinities[AffinityID.Dark]);
        _spec.SelectedSortType = SortType.ObtainDate;
        Assert.Equal("dark_moth:3", Shown);
        Assert.True(_spec.HasSetFilters);

        var allies = CardFilterManager.NewAllyFilter([Hero("r1_dark_moth", 1), Hero("r1_fire_seer", 1)]);
        allies.CopySettings(_spec);
        Assert.Single(allies.FilterHeroes());
        Assert.Equal(SortType.Power, allies.SelectedSortType);

        var relics = CardFilterSpec.SpecForRelics([]);
        relics.CopySettings(_spec);
        Assert.DoesNotContain(affinity, relics.SelectedItemForFilterType.Keys);

        _spec.Select(CardFilterType.Evolvable, FilterBoolean.True);
        Assert.Empty(_spec.FilterHeroes());
    }

    [Fact]
    public void A_selection_survives_a_change_of_the_profile()
    {
        var manager = CardFilterManager.Instance;
        var before = manager.GetHeroFilterSpec();
        Assert.Same(before, manager.GetHeroFilterSpec());
        before.SelectedSortType = SortType.Health;
        Me.BasicInfo!.Revision++;
        var after = manager.GetHeroFilterSpec();
        Assert.NotSame(before, after);
        Assert.Equal(SortType.Health, after.SelectedSortType);
    }

    [Fact]
    public void Another_account_with_the_same_revision_gets_its_own_cards()
    {
        Assert.NotEmpty(CardFilterManager.Instance.GetHeroFilterSpec().FilterHeroes());
        ProfileManager.Instance.ApplyUpdate(new() { BasicInfo = new() { GamerId = "another", Revision = ProfileManager.PlayerRevision }, Heroes = [] });
        Assert.Empty(CardFilterManager.Instance.GetHeroFilterSpec().FilterHeroes());
    }

    [Fact]
    public void Lists_contain_the_records_of_the_current_configuration()
    {
        Assert.NotEmpty(CardFilterManager.Instance.GetSkinFilterSpec().FilterSkins());
        World.Service<StoredSettings>().Set("userLanguageSetting", "German");
        Game.Poll();
        Assert.All(CardFilterManager.Instance.GetSkinFilterSpec().FilterSkins(), static skin => Assert.Same(Data.Skins[skin.SkinId], skin));
    }

    [Fact]
    public void Gear_with_the_same_description_is_one_filter_entry()
    {
        var spec = CardFilterSpec.SpecForRelics([.. Data.Relics.Keys.Select(id => Profile.Relic.TempRelic(Data, id, 0, 0))]);
        foreach (var row in spec.FilterTypes)
            foreach (var filter in spec.GetFilters(row).Skip(1))
            {
                spec.SelectedItemForFilterType.Clear();
                spec.Select(row, filter);
                Assert.NotEmpty(spec.FilterRelics());
            }
    }

    [Fact]
    public void The_window_changes_the_list_only_when_its_player_applies_it()
    {
        Open(new ActivityMapModel());
        CardFilterSpec? applied = null;
        void OpenWindow()
        {
            CardFilterModalModel.Open(_spec, CardFilterModalModel.SORT_HEROES).Then(SceneManager.Instance, spec => applied = spec);
            Settle();
        }

        OpenWindow();
        Assert.True(Shows("3 heroes found"));
        Press("Affinity");
        Settle();
        Press("Dark");
        Settle();
        Assert.True(Shows("1 hero found"));
        ModalManager.Instance.PopModal();
        Settle();
        Assert.Null(applied);
        Assert.Empty(_spec.SelectedItemForFilterType);

        OpenWindow();
        Press("Affinity");
        Settle();
        Press("Fire");
        Settle();
        Press("APPLY");
        Settle();
        Assert.Equal(2, applied!.FilterHeroes().Count);
    }

    [Theory]
    [InlineData("GEMS", false, "No Filter", "Changes Gems", "Clears Gems", "Power Gems")]
    [InlineData("zebra", true, "No Filter")]
    public void The_effects_of_gear_can_be_searched(string text, bool withEnter, params string[] expected)
    {
        var window = ListEffects();
        World.Tap(window.SearchBar.Object);
        World.Type(text);
        if (withEnter) World.Type(Key.Enter);
        else World.Tap(window.SearchButton.Object);
        Settle();

        var choices = ((ITableDataSource)window).NumberOfItems(window.TableRect, 0);
        Assert.Equal(expected, Enumerable.Range(0, choices).Select(index => window.TableRect.ItemAt(new(0, index))!.Need<CardFilterWidgetView>().Text.Text));
    }

    [Fact]
    public void A_list_of_choices_can_be_closed_while_it_still_glides()
    {
        var window = ListEffects();
        Settle();
        var middle = World.Pointer.PlaceOf(window.TableRect.Object);
        World.Drag(middle, middle + new Vector2(0, World.Screen.Height / 5), 8);
        World.Tap(window.CloseButton.Object);
        Settle();
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_selected_choice_stays_marked_with_a_new_configuration()
    {
        Open(new ActivityMapModel());
        var before = CardFilterManager.Instance.GetHeroFilterSpec();
        before.Select(before.FilterTypes.Single(row => row.FilterType == FilterType.Affinity), Data.Affinities[AffinityID.Fire]);
        World.Service<StoredSettings>().Set("userLanguageSetting", "German");
        Game.Poll();
        CardFilterModalModel.Open(CardFilterManager.Instance.GetHeroFilterSpec(), CardFilterModalModel.SORT_HEROES);
        Settle();
        Press("Element");
        Settle();

        var choices = ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<CardFilterWidgetView>();
        Assert.Equal("Feuer", Assert.Single(choices, static choice => choice.Selection.Live()?.Active == true).Text.Text);
    }

    [Fact]
    public void Each_row_of_cards_has_a_row_below_it()
    {
        var source = new TableRectCardItemDataSource<string>();
        source.Setup(["a", "b", "c", "d"], 3);
        Assert.Equal("abcabcd--d--", string.Concat(source.Items.Select(cell => cell.Item ?? "-")));
        Assert.Equal((6, 9, -1), (source.CardIndexForItem("d"), source.FooterIndexForItem("d"), source.FooterIndexForItem("e")));
    }

    private CardFilterModalController ListEffects()
    {
        Open(new ActivityMapModel());
        var spec = CardFilterSpec.SpecForRelics([.. Data.Relics.Keys.Select(id => Profile.Relic.TempRelic(Data, id, 0, 0))]);
        CardFilterModalModel.Open(spec, CardFilterModalModel.SORT_RELICS, static _ => { });
        Settle();
        Press($"{spec.FilterTypes.Single(row => row.FilterType == FilterType.GearEffects).Label}");
        return (CardFilterModalController)ModalManager.Instance.ModalController!;
    }

    private static Profile.Hero Hero(string id, int level) => Profile.Hero.TempHero(Data, id, 0, level, 0, null);
}
