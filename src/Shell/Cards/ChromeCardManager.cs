using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Creates cards and pools them, so that long lists scroll without allocating. All screens share the manager of the
/// chrome; a screen that needs many cards of a few kinds can have its own.
/// </summary>
public sealed class ChromeCardManager : Component
{
    private const int Common = 3, Rare = 1;

    /// <summary>The pause between two cards that are created in advance.</summary>
    private const float StepSeconds = 0.05f;

    private const int Rarities = 6;

    private readonly Dictionary<string, ObjectPool> _pools = [];

    /// <summary>The frames of small cards; the first one is that of rarity 1.</summary>
    public static IReadOnlyList<Picture> SmallRarityFrames => Vantorial.Engine.World.Current.Service<Frames>().Legacy;

    /// <summary>The frames of small cards for heroes and relics of the newer frame family.</summary>
    public static IReadOnlyList<Picture> SmallRarityFrameOverrides => Vantorial.Engine.World.Current.Service<Frames>().Equity;

    public IReadOnlyCollection<ObjectPool> Pools => _pools.Values;

    public ObjectPool CatalystCardObjectPool => Pool<CatalystCard>();
    public ObjectPool CrateCardObjectPool => Pool<CrateCard>();
    public ObjectPool CurrencyCardObjectPool => Pool<CurrencyCard>();
    public ObjectPool GiftCardObjectPool => Pool<GiftCard>();
    public ObjectPool HeroCardObjectPool => Pool<HeroCard>();
    public ObjectPool HeroCardMediumObjectPool => Pool(MediumHero);
    public ObjectPool InboxCampaignCardObjectPool => Pool<InboxCampaignCard>();
    public ObjectPool RelicCardObjectPool => Pool<RelicCard>();
    public ObjectPool ScrollCardObjectPool => Pool<ScrollCard>();
    public ObjectPool SkinCardObjectPool => Pool<SkinCard>();
    public ObjectPool SmallCardObjectPool => Pool<GenericCardSmall>();

    private static string MediumHero => "cards/heroMedium";

    /// <summary>
    /// Creates a few cards of each kind in advance, for the first lists. This happens step by step after the first screen
    /// has opened, so that it doesn't delay the start. Pools that are needed earlier are created on first use.
    /// </summary>
    public void SetupCards() => SceneManager.Instance.StartRoutine(PreparePools());

    private IEnumerator PreparePools()
    {
        while (SceneManager.Instance is { CurrentScene: Scene.LoadingScreen } or { ProcessingPendingSceneRecords: true }) yield return null;
        foreach (var (template, size) in new[]
        {
            (TemplateOf<HeroCard>(), Common), (MediumHero, Common), (TemplateOf<GenericCardSmall>(), Common), (TemplateOf<CurrencyCard>(), Common),
            (TemplateOf<RelicCard>(), Common), (TemplateOf<ScrollCard>(), Common), (TemplateOf<SkinCard>(), Common), (TemplateOf<CatalystCard>(), Common),
            (TemplateOf<GiftCard>(), Common), (TemplateOf<CrateCard>(), Rare), (TemplateOf<InboxCampaignCard>(), Rare),
        })
        {
            var files = World.Service<SceneFiles>();
            var reading = World.Service<Workers>().Run(() => files.PrepareTemplate(template));
            while (!reading.Done) yield return null;
            if (!this.IsAlive()) yield break;
            var pool = Pool(template);
            for (var cards = 1; cards <= size; cards++)
            {
                yield return Wait.Unscaled(StepSeconds);
                if (!this.IsAlive()) yield break;
                pool.PreSpawnObjects(cards);
            }
        }
    }

    /// <summary>
    /// Returns the pool for a card type, and creates it if needed. Idle cards are parked outside the panel, and the
    /// given number of them stays active. An existing pool is not changed.
    /// </summary>
    public ObjectPool SetupPoolForUi<T>(int initialSize, LayoutRect recycledPositionRt, SceneObject? poolContainer = null) where T : ItemCard
    {
        if (_pools.TryGetValue(TemplateOf<T>(), out var existing)) return existing;
        var pool = Make<T>(initialSize, poolContainer);
        pool.OptimizeForUi(initialSize, recycledPositionRt);
        return pool;
    }

    /// <summary>Destroys idle cards. Cards in use are kept.</summary>
    public void PurgeObjectPools()
    {
        foreach (var pool in Pools) pool.Purge(0);
    }

    /// <summary>Also destroys cards in use.</summary>
    public void PurgeAllObjectPools()
    {
        foreach (var pool in Pools) pool.PurgeAll();
    }

    /// <summary>Optimises the pools for a screen that scrolls many cards, until that screen closes.</summary>
    public void OptimizeAllPoolsForUI(int inactiveCount, LayoutRect recycledPositionRt)
    {
        foreach (var pool in Pools) pool.OptimizeForUi(inactiveCount, recycledPositionRt);
    }

    public void ResetOptimizeAllPoolsForUI()
    {
        foreach (var pool in Pools) pool.Reset(reparent: true, destroyAliveObjects: false);
    }

    // --- Cards. Without "track" the pool does not expect them back. The source runs their asset loads; by default
    // the cards do so themselves.

    public CatalystCard CardForCatalyst(Catalyst catalyst, long amount, long requiredAmount = 0, bool showScrim = false, bool track = true,
        Component? source = null) =>
        Card<CatalystCard>(track, card => card.Setup(catalyst, source ?? card, amount, requiredAmount, showScrim));

    public CrateCard CardForCrate(Crate crate, double amount, bool showScrim = false, bool track = true, Component? source = null) =>
        Card<CrateCard>(track, card => card.Setup(crate, source ?? card, amount, showScrim));

    public CurrencyCard CardForCurrency(Currency currency, double amount, bool showScrim = false, bool track = true, Component? source = null) =>
        Card<CurrencyCard>(track, card => card.Setup(currency, source ?? card, amount, showScrim));

    public GiftCard CardForGift(Gift gift, double amount, bool isReceived = false, bool showScrim = false, bool track = true, Component? source = null) =>
        Card<GiftCard>(track, card => card.Setup(gift, source ?? card, amount, isReceived, showScrim));

    /// <summary>Returns the large card of collections, with name and power: 88 x 142.</summary>
    public HeroCard CardForHero(Profile.Hero hero, bool showScrim = false, bool track = true, Component? source = null, bool showSkin = true) =>
        Card<HeroCard>(track, card => card.Setup(hero, source ?? card, showScrim, showSkin));

    /// <summary>Returns the card of teams, which only shows the level: 57 x 74.</summary>
    public HeroCard MediumCardForHero(Profile.Hero hero, bool showScrim = false, bool track = true, Component? source = null, bool showSkin = true)
    {
        var card = MakeMediumHeroCard(track);
        card.Setup(hero, source ?? card, showScrim, showSkin);
        return card;
    }

    public InboxCampaignCard CardForInboxCampaign(InboxCampaign inboxCampaign, double amount, bool showScrim = false, bool track = true,
        Component? source = null) =>
        Card<InboxCampaignCard>(track, card => card.Setup(inboxCampaign, source ?? card, amount, showScrim));

    /// <summary>Returns the card of lists, with name and power: 88 x 142.</summary>
    public RelicCard CardForRelic(Profile.Relic relic, bool showScrim = false, bool track = true, Component? source = null) =>
        Card<RelicCard>(track, card => card.Setup(relic, source ?? card, showScrim));

    /// <summary>Returns the card without name and power, which has the proportions of a medium hero card: 88 x 114.</summary>
    public RelicCard MediumCardForRelic(Profile.Relic relic, bool showScrim = false, bool track = true, Component? source = null)
    {
        var card = Spawn<RelicCard>(Pool("cards/relicMedium"), track);
        card.Setup(relic, source ?? card, showScrim);
        return card;
    }

    public ScrollCard CardForScroll(Scroll scroll, long amount, bool showScrim = false, bool track = true, Component? source = null) =>
        Card<ScrollCard>(track, card => card.Setup(scroll, source ?? card, amount, showScrim));

    public SkinCard CardForSkin(Skin skin, bool showScrim = false, bool track = true, Component? source = null) =>
        Card<SkinCard>(track, card => card.Setup(skin, source ?? card, showScrim));

    public GenericCardSmall CreateSmallCardFor(LootItemType itemType, string id, double amount, bool track = true) =>
        Card<GenericCardSmall>(track, card => card.Setup(CardUtil.KeyForLoot(itemType, id, amount), tappable: false));

    /// <summary>Returns an empty card that the caller sets up and owns.</summary>
    public T MakeCard<T>(bool track = false) where T : ItemCard => Spawn<T>(Pool<T>(), track);

    /// <summary>Resets the size to that of the template, since the last owner may have changed it.</summary>
    private static T Spawn<T>(ObjectPool pool, bool track) where T : ItemCard
    {
        var card = pool.SpawnObject(onlyFromPool: false, track)!;
        if (pool.ReferencedObject.Live()?.Rect is { } original)
        {
            card.Rect.AnchorMin = original.AnchorMin;
            card.Rect.AnchorMax = original.AnchorMax;
            card.Rect.Pivot = original.Pivot;
            card.Rect.SizeDelta = original.SizeDelta;
            card.Transform.LocalScale = original.LocalScale;
        }
        return card.Need<T>();
    }

    /// <inheritdoc cref="MakeCard"/>
    public HeroCard MakeMediumHeroCard(bool track = false) => Spawn<HeroCard>(HeroCardMediumObjectPool, track);

    private T Card<T>(bool track, Action<T> setup) where T : ItemCard
    {
        var card = MakeCard<T>(track);
        setup(card);
        return card;
    }

    /// <summary>"cards/hero" for a HeroCard.</summary>
    private static string TemplateOf<T>() where T : ItemCard
    {
        var name = typeof(T) == typeof(GenericCardSmall) ? "Small" : typeof(T).Name[..^"Card".Length];
        return $"cards/{char.ToLowerInvariant(name[0])}{name[1..]}";
    }

    private ObjectPool Pool<T>() where T : ItemCard => Pool(TemplateOf<T>());

    private ObjectPool Pool(string template) => _pools.TryGetValue(template, out var pool) ? pool : Make(template, initialSize: 0);

    private ObjectPool Make<T>(int initialSize, SceneObject? container = null) where T : ItemCard => Make(TemplateOf<T>(), initialSize, container);

    private ObjectPool Make(string template, int initialSize, SceneObject? container = null)
    {
        var original = Object.Make(template);
        original.Active = false;
        return _pools[template] = new(original, initialSize, container ?? Object);
    }

    private sealed class Frames
    {
        /// <summary>The rarity from which the newer family has its own frames.</summary>
        private const int FirstWithStars = 4;

        public IReadOnlyList<Picture> Legacy { get; } = [.. Enumerable.Range(1, Rarities).Select(static rarity => Load($"{rarity}"))];
        public IReadOnlyList<Picture> Equity { get; } =
            [.. Enumerable.Range(1, Rarities).Select(static rarity => Load(rarity < FirstWithStars ? $"{rarity}" : $"{rarity}_stars"))];

        private static Picture Load(string name) => Vantorial.Engine.World.Current.Service<Assets>().Get<Picture>($"pictures/ui/item_frame_{name}");
    }
}
