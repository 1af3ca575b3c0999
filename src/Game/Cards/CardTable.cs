using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists cards in sections, three in a row. Cards come from the shared pools, and return there when they leave the view.</summary>
public sealed class CardTable : Component, ITableDataSource, IStaticLocalizer
{
    public static readonly LocalizedString CARD_TABLE_NO_MATCH = LocalizedString.Create("CARD_TABLE_NO_MATCH", "Nothing matches these filters.");

    private const float HighlightScale = 1.08f, HighlightSeconds = 0.075f;

    /// <summary>A cell is a third of the list wide, with the card in its middle.</summary>
    private const float CellWidth = 106, CardHeight = 142;

    private ObjectPool _notes = null!;
    private ObjectPool? _relics;

    [Set] public required TableRect Table { get; init; }

    /// <summary>The parent of headers and other objects that are out of view.</summary>
    [Set] public required SceneObject Store { get; init; }

    /// <summary>The template of relics, if the list has its own. All other cards then need the same height.</summary>
    [Set] public string RelicTemplate { get; init; } = "";

    public List<CardTableSection> Sections { get; } = [];

    /// <summary>Refreshes the sections. The list stays where it is.</summary>
    public void Reload()
    {
        Table.DataSource = this;
        Table.SkipUpdateTableRect = false;
        Table.ReloadInPlace();
    }

    /// <summary>Scrolls a card to the middle of the view, within the limits of the list.</summary>
    public void ScrollTo(int section, int card)
    {
        Table.VerticalNormalizedPosition = Table.GetVerticalNormalizedPositionToIndexPath(new(section, card), TableRect.TableRectScrollPosition.Middle);
        Table.ReloadUI(reloadEverything: false);
    }

    /// <summary>Sets up the visible cards again. Enough when only their overlays have changed.</summary>
    public void RefreshCards()
    {
        foreach (var (section, card, item) in VisibleCards()) section.SetupCard?.Invoke(card, item);
    }

    /// <summary>Fades all cards but one, while the selection is sent to the server.</summary>
    public void Highlight(object selected)
    {
        foreach (var (_, card, item) in VisibleCards())
        {
            card.Mark(item == selected ? null : "");
            if (item == selected) card.Rect.Pulse(HighlightScale, HighlightSeconds);
        }
    }

    /// <summary>Opens the filter window for a section, and applies the player's changes.</summary>
    public void OpenFilter(CardTableSection section, LocalizedString heading, Action<CardFilterSpec> changed) =>
        CardFilterModalModel.Open(section.Spec!, heading).Then(this, chosen =>
        {
            section.Filter(chosen);
            // The screen refreshes the cards that it sees, so the table must have the new ones.
            Reload();
            changed(chosen);
        });

    /// <summary>Shows a section's title and order on its head, and lets the head's buttons open the filter window.</summary>
    /// <param name="title">Called again after each change, since titles can count the cards.</param>
    /// <param name="changed">Stores what the player has chosen.</param>
    public void SetupHead(CardTableHead head, CardTableSection section, Func<string> title, LocalizedString heading, Action<CardFilterSpec>? changed)
    {
        head.Show(title(), section.Spec!);
        head.Setup(() => OpenFilter(section, heading, chosen =>
        {
            changed?.Invoke(chosen);
            head.Show(title(), section.Spec!);
        }));
    }

    /// <summary>Returns all cards to their pools, before the screen closes.</summary>
    public void Recycle()
    {
        Table.SkipUpdateTableRect = true;
        Table.RecycleChildren(recycleAll: true);
    }

    public IEnumerable<(CardTableSection Section, ItemCard Card, object Item)> VisibleCards()
    {
        foreach (var path in Table.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
        {
            var section = Sections[path.Section];
            // After a change of the filter, the table shows the former cards until it is reloaded.
            if (path.Index >= 0 && path.Index < section.Cards.Count && Table.ItemAt(path)?.Get<ItemCard>() is { } card)
                yield return (section, card, section.Cards[path.Index]);
        }
    }

    /// <summary>Returns a card from the shared pools.</summary>
    public static ItemCard CardFor(object item)
    {
        var cards = ChromeManager.Instance.Cards;
        return item switch
        {
            Profile.Hero hero => cards.CardForHero(hero),
            Profile.Relic relic => cards.CardForRelic(relic),
            Config.Scroll scroll => cards.CardForScroll(scroll, ProfileManager.Player.Scrolls?.GetValueOrDefault(scroll.ScrollId) ?? 0),
            Config.Skin skin => cards.CardForSkin(skin),
            _ => throw new ArgumentException($"there are no cards for a {item.GetType().Name}", nameof(item)),
        };
    }

    protected override void OnCreated()
    {
        _notes = ObjectPool.Of("cards/nothing", Store);
        if (RelicTemplate != "") _relics = ObjectPool.Of(RelicTemplate, Store);
    }

    public int NumberOfSections(TableRect tableRect) => Sections.Count;
    public int NumberOfItems(TableRect tableRect, int section) => Sections[section].Content.IsAlive() ? 1 : Sections[section].Cards.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) =>
        Sections[section].Content.Live()?.Rect.Size ?? new(CellWidth, _relics?.ReferencedObject.Live()?.Rect.Height ?? CardHeight);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var shown = Sections[section];
        if (shown.Content.Live() is { } content) return content;
        var card = _relics is not null && shown.Cards[index] is Profile.Relic relic ? OwnCardFor(relic, _relics) : CardFor(shown.Cards[index]);
        card.Button.Enabled = true;
        card.Button.Disabled = false;
        shown.SetupCard?.Invoke(card, shown.Cards[index]);
        return card.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if (obj.Get<ItemCard>() is { } card) card.Destroy();
        else obj.SetParent(Store);
    }

    public Vector2 SizeForHeader(TableRect tableRect, int section) => Sections[section].Header.Live()?.Rect.Size ?? Vector2.Zero;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => Sections[section].Header;
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => obj.SetParent(Store);

    public Vector2 SizeForFooter(TableRect tableRect, int section) => IsEmpty(section) ? _notes.ReferencedObject.Rect.Size : Vector2.Zero;
    public void RecycleFooter(TableRect tableRect, int section, SceneObject obj) => _notes.PoolObject(obj);

    public SceneObject? FooterItem(TableRect tableRect, int section)
    {
        if (!IsEmpty(section)) return null;
        var (note, shown) = (_notes.SpawnObject(), Sections[section]);
        note.Need<CardTableNote>().Show(shown.Spec is { HasCards: true } ? $"{CARD_TABLE_NO_MATCH}" : shown.NothingOwned, shown.Spec?.Type ?? default);
        return note;
    }

    private bool IsEmpty(int section) => Sections[section].Cards.Count == 0 && !Sections[section].Content.IsAlive();

    private static RelicCard OwnCardFor(Profile.Relic relic, ObjectPool pool)
    {
        var card = pool.SpawnObject().Need<RelicCard>();
        card.Setup(relic, card, showScrim: false);
        return card;
    }
}
