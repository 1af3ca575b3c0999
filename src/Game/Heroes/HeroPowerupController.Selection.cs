using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>The materials that the player has selected, and the request that spends them.</summary>
public sealed partial class HeroPowerupController
{
    private static readonly LocalizedString HERO_POWERUP_GAIN_FORMAT = LocalizedString.Create("HERO_POWERUP_GAIN_FORMAT",
        "{0} only gets {1:N0} XP for all of it.");
    private static readonly LocalizedString HERO_POWERUP_POWER_UP = LocalizedString.Create("HERO_POWERUP_POWER_UP", "Power Up");

    private const int SlotCount = 32, SlotsPerRow = 2, SlotRows = SlotCount / SlotsPerRow;

    /// <summary>The rows that are visible at the top of the strip, and the number of those at its end that need no scrolling.</summary>
    private const int FirstRows = 3, LastRows = 3;

    private const float FlySeconds = 0.2f, CloseSeconds = 0.15f, PulseSeconds = 0.1f, PulseScale = 1.04f;

    /// <summary>The stars from which spending a hero or relic needs a confirmation.</summary>
    private const int ValuableRarity = 3;

    /// <summary>In the order in which they were chosen. Each unit of a potion counts.</summary>
    private readonly List<PowerupMaterial> _selectedItems = [];

    private readonly List<PowerupSlot> _powerUpSlots = [];

    /// <summary>The last chosen card on its way to its slot. Another tap ends the flight.</summary>
    private Tween? _flight;

    [Set] public required ScrollView SlotStrip { get; init; }

    /// <summary>Chosen cards fly through it to their slots.</summary>
    [Set] public required SceneObject FlightLayer { get; init; }

    private IEnumerable<Profile.Hero> SelectedHeroes => _selectedItems.Where(static item => item.Type == LootItemType.Hero).Select(HeroOf);
    private IEnumerable<Profile.Relic> SelectedRelics =>
        _selectedItems.Where(static item => item.Type == LootItemType.Relic).Select(static item => Player.Relics![item.Id]);

    private void SetupPowerUpSlots()
    {
        for (var i = 0; i < SlotCount; i++)
        {
            var (slot, index) = (SlotStrip.Content.Object.Make("heroes/place").Need<PowerupSlot>(), i);
            slot.Number.Text = $"{i + 1}";
            slot.Button.Enabled = false;
            slot.Button.PreventDoubleClick = false;
            slot.Button.Setup(_ => Deselect(index));
            _powerUpSlots.Add(slot);
        }
    }

    private void HeroCardTapped(HeroCard card, PowerupMaterial hero)
    {
        if (!IsTutorial || HeroOf(hero).ConfigHeroId == Data.TutorialOverrides.XpCard) Toggle(card, hero);
    }

    private void RelicCardTapped(RelicCard card, PowerupMaterial relic) => Toggle(card, relic);

    /// <summary>Each tap selects one more unit.</summary>
    private void CurrencyCardTapped(CurrencyCard card, PowerupMaterial potion)
    {
        if (!IsTutorial) Select(card, potion);
    }

    private void Toggle(ItemCard card, PowerupMaterial material)
    {
        if (_selectedItems.IndexOf(material) is >= 0 and var index) Deselect(index);
        else Select(card, material);
    }

    private void Select(ItemCard card, PowerupMaterial material)
    {
        _flight?.Finish();
        if (_selectedItems.Count == SlotCount || ReachesHighestLevel) return;
        _selectedItems.Add(material);
        UpdatePowerUpSlots();
        ScrollToRow((_selectedItems.Count - 1) / SlotsPerRow);
        _flight = _powerUpSlots[_selectedItems.Count - 1].FlyFrom(card.Object, FlightLayer, FlySeconds);
    }

    private void Deselect(int index)
    {
        _flight?.Finish();
        _selectedItems.RemoveAt(index);
        UpdatePowerUpSlots();
        for (var i = index; i < _selectedItems.Count; i++) _powerUpSlots[i].SlideFrom(_powerUpSlots[i + 1], CloseSeconds);
    }

    /// <summary>Shows the selection in the slots, in the table and in the preview.</summary>
    private void UpdatePowerUpSlots()
    {
        for (var i = 0; i < SlotCount; i++)
        {
            PowerupMaterial? material = i < _selectedItems.Count ? _selectedItems[i] : null;
            _powerUpSlots[i].Show(material, material is { Type: LootItemType.Hero } hero ? HeroOf(hero) : null);
        }
        UpdateSelectedTableItems();
        RefreshStats();
        var target = TargetCard.Transform;
        target.CancelTweens();
        target.Pulse(PulseScale, PulseSeconds);
    }

    private void ScrollToRow(int row)
    {
        if (row >= FirstRows) SlotStrip.VerticalNormalizedPosition = row < SlotRows - LastRows ? (SlotRows - row) / (float)SlotRows : 0;
    }

    private void PowerUpTapped()
    {
        List<object> valuable = _sourceRelic is null
            ? [.. SelectedHeroes.Where(hero => _inUseIds.Contains(hero.HeroId) || CardLoss.IsGrown(hero) || hero.ConfigHero.RarityId >= ValuableRarity)]
            : [.. SelectedRelics.Where(relic => _inUseIds.Contains(relic.RelicId) || CardLoss.IsGrown(relic) || relic.ConfigRelic.RarityId >= ValuableRarity)];
        StartRoutine(CardLoss.Confirm(Model.Title, valuable, _inUseIds, $"{HERO_POWERUP_POWER_UP}", () => StartRoutine(PowerUp()),
            _sourceHero is null ? "" : HERO_POWERUP_GAIN_FORMAT.Format(_sourceHero.Display, ComputeHeroPowerUpStats().XpGained)));
    }

    private IEnumerator PowerUp()
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        _flight?.Finish();
        NavigationBar.BackButton.Object.Active = false;
        PowerUpButton.Disabled = true;
        // The response removes the spent items, so the list can't show them any more.
        Table.StopMovement();
        Table.SkipUpdateTableRect = true;
        yield return _sourceRelic is null ? PowerUpHero(_sourceHero!) : PowerUpRelic(_sourceRelic);
    }

    private IEnumerator PowerUpHero(Profile.Hero initialHero)
    {
        var (cost, heroes, potions) = ((int)ComputeHeroPowerUpStats().GoldAmount, SelectedHeroes.ToList(), new OrderedMap<string, int>());
        foreach (var potion in _selectedItems.Where(static item => item.IsPotion)) potions[potion.Id] = potions.GetValueOrDefault(potion.Id) + 1;
        var response = ThriftServer.Instance.SendWithErrors(new FusionRequest(initialHero.HeroId, heroes.ConvertAll(static hero => hero.HeroId), potions));
        yield return response.Blocking($"{HERO_POWERUP_POWER_UP}");
        if (response.Error is { } error) yield return RefusedRequest.Explain(error);
        if (response.Payload is not { } fusion)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }

        var spin = fusion.FortunesFavorSpin;
        var fortuneResult = spin?.AvailableRewards[spin.LastSpinReward] ?? 0;
        var (guid, finalHero) = ($"{Guid.NewGuid()}", Player.Heroes![initialHero.HeroId]);
        Analytics.Instance.HeroFusion(guid, initialHero, finalHero, cost, fortuneResult, heroes);
        Analytics.Instance.XpPotionsFusion(guid, initialHero, finalHero, cost, fortuneResult,
            _materials.Where(static item => item.IsPotion).ToDictionary(static item => item.Id, item => potions.GetValueOrDefault(item.Id)));
        if (spin is null)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        // The player returns from the draws to the hero.
        Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(new FortunesFavorModel(spin, FavorType.HeroFusion, guid));
    }

    private IEnumerator PowerUpRelic(Profile.Relic relic)
    {
        var response =
            ThriftServer.Instance.SendWithErrors(new RelicFusionRequest(relic.RelicId, [.. SelectedRelics.Select(static material => material.RelicId)]));
        yield return response.Blocking($"{HERO_POWERUP_POWER_UP}");
        if (response.Error is { } error) yield return RefusedRequest.Explain(error);
        SceneManager.Instance.PopScene();
    }
}
