using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>The materials that the player has selected, and the request that spends them.</summary>
public sealed partial class HeroPowerupController
{
    private static readonly LocalizedString
        HERO_POWERUP_POWER_UP = LocalizedString.Create("HERO_POWERUP_POWER_UP", "Power Up"),
        HERO_POWERUP_CONFIRM_FORMAT = LocalizedString.Create("HERO_POWERUP_CONFIRM_FORMAT", "This uses up {0} for good."),
        CANCEL = LocalizedString.CreateString("CANCEL");

    private const int SlotCount = 32, SlotsPerRow = 2;
    private const float FlySeconds = 0.2f, PulseSeconds = 0.1f, Pulse = 1.04f;

    /// <summary>The stars from which spending a hero or relic needs a confirmation.</summary>
    private const int ValuableRarity = 3;

    /// <summary>In the order in which they were chosen. Each unit of a potion counts.</summary>
    private readonly List<PowerupMaterial> _selected = [];

    private readonly List<PowerupSlot> _slots = [];
    private Tween? _flight;

    [Set] public required ScrollView SlotStrip { get; init; }

    /// <summary>Chosen cards fly through it to their slots.</summary>
    [Set] public required SceneObject Sky { get; init; }

    private void SetupSlots()
    {
        for (var i = 0; i < SlotCount; i++)
        {
            var (slot, index) = (SlotStrip.Content.Object.Make("heroes/place").Need<PowerupSlot>(), i);
            slot.Number.Text = $"{i + 1}";
            slot.Button.Enabled = false;
            slot.Button.PreventDoubleClick = false;
            slot.Button.Setup(_ => Deselect(index));
            _slots.Add(slot);
        }
    }

    /// <summary>Selects or deselects a hero or relic. Of a potion, each press selects one more unit.</summary>
    private void OnCardPressed(SceneObject card, PowerupMaterial material)
    {
        _flight?.Finish();
        if (!material.IsPotion && _selected.IndexOf(material) is >= 0 and var at)
        {
            Deselect(at);
            return;
        }
        if (_selected.Count == SlotCount || (IsLesson && (material.IsPotion || HeroOf(material).ConfigHeroId != Data.TutorialOverrides.XpCard))) return;
        _selected.Add(material);
        RefreshSelection();
        ShowSlot(_selected.Count - 1);
        _flight = _slots[_selected.Count - 1].FlyFrom(card, Sky, FlySeconds);
    }

    private void Deselect(int index)
    {
        _flight?.Finish();
        _selected.RemoveAt(index);
        RefreshSelection();
    }

    private void RefreshSelection()
    {
        for (var i = 0; i < SlotCount; i++)
        {
            PowerupMaterial? material = i < _selected.Count ? _selected[i] : null;
            _slots[i].Show(material, material is { Type: LootItemType.Hero } hero ? HeroOf(hero) : null);
        }
        RefreshCards();
        RefreshPreview();
        var after = TargetCard.Transform;
        after.CancelTweens();
        after.ScaleTo(Pulse, PulseSeconds, then: () => after.ScaleTo(1, PulseSeconds));
    }

    /// <summary>Keeps the row of the latest choice in the middle of the strip.</summary>
    private void ShowSlot(int index)
    {
        var (rows, row, visible) = (SlotCount / SlotsPerRow, index / SlotsPerRow, 3);
        SlotStrip.VerticalNormalizedPosition = 1 - Math.Clamp((float)(row - visible + 1) / (rows - visible), 0, 1);
    }

    private void OnPowerUpPressed()
    {
        var valuable = _relic is null
            ? SelectedHeroes.Where(hero => _inUse.Contains(hero.HeroId) || hero.AwakeningLevel > 0 || hero.ConfigHero.RarityId >= ValuableRarity).Select(static hero => hero.ConfigHero.Display).ToList()
            : SelectedRelics.Where(relic => _inUse.Contains(relic.RelicId) || relic.ConfigRelic.RarityId >= ValuableRarity).Select(static relic => relic.ConfigRelic.Display).ToList();
        if (valuable.Count == 0)
        {
            StartRoutine(PowerUp());
            return;
        }
        ModalManager.Instance.PushModal(AlertViewModalModel.TwoChoices($"{HERO_POWERUP_TITLE}", HERO_POWERUP_CONFIRM_FORMAT.Format(string.Join(", ", valuable)),
            $"{CANCEL}", static _ => ModalManager.Instance.PopModal(), $"{HERO_POWERUP_POWER_UP}", _ =>
            {
                ModalManager.Instance.PopModal();
                StartRoutine(PowerUp());
            }));
    }

    private IEnumerator PowerUp()
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        _flight?.Finish();
        NavigationBar.BackButton.Object.Active = false;
        PowerUpButton.Disabled = true;

        if (_relic is not null)
        {
            yield return WaitFor(ThriftServer.Instance.Send(new RelicFusionRequest(_relic.RelicId, [.. SelectedRelics.Select(static relic => relic.RelicId)])));
            SceneManager.Instance.PopScene();
            yield break;
        }
        var (former, cost, heroes) = (_hero!, IsLesson ? 0 : (int)Preview().Gold, SelectedHeroes.ToList());
        var potions = new OrderedMap<string, int>();
        foreach (var potion in _selected.Where(static it => it.IsPotion)) potions[potion.Id] = potions.GetValueOrDefault(potion.Id) + 1;
        var fusion = ThriftServer.Instance.Send(new FusionRequest(former.HeroId, heroes.ConvertAll(static hero => hero.HeroId), potions));
        yield return WaitFor(fusion);

        var spin = fusion.Payload!.FortunesFavorSpin;
        var fortune = spin?.AvailableRewards[spin.LastSpinReward] ?? 0;
        var (guid, now) = ($"{Guid.NewGuid()}", Player.Heroes![former.HeroId]);
        Analytics.Instance.HeroFusion(guid, former, now, cost, fortune, heroes);
        Analytics.Instance.XpPotionsFusion(guid, former, now, cost, fortune, _materials.Where(static it => it.IsPotion).ToDictionary(static it => it.Id, it => potions.GetValueOrDefault(it.Id)));
        if (spin is null)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        // The player returns from the draws to the hero.
        Model!.RemoveFromStack = true;
        SceneManager.Instance.PushScene(new FortunesFavorModel(spin, guid));
    }

    private static IEnumerator WaitFor(object response)
    {
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, $"{HERO_POWERUP_POWER_UP}");
        try { yield return response; }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }
}
