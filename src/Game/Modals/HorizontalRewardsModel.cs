using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows what the player has just received. Hidden currencies and types without a card are left out.</summary>
public sealed class HorizontalRewardsModel(string title, string body, string confirmButtonText, IEnumerable<Reward> rewards) : SceneModel
{
    /// <summary>For the result of a purchase.</summary>
    public HorizontalRewardsModel(string title, string body, string confirmButtonText, IEnumerable<PurchaseReward> rewards)
        : this(title, body, confirmButtonText, rewards.Select(static reward => new Reward(reward.ItemId, reward.ItemType, reward.ItemAmount))) { }

    public IReadOnlyList<Reward> Rewards { get; } =
        [.. rewards.Where(static reward => LootUtils.HasCard(reward)
            && (reward.Type != LootItemType.Currency || ConfigManager.Data.Currencies.GetValueOrDefault(reward.Id) is { HideInUi: false }))];

    public override string Title => title;
    public string Body => body;
    public string ConfirmButtonText => confirmButtonText;

    /// <summary>Runs when the player confirms, before the modal closes.</summary>
    public Func<IEnumerator>? OnConfirm { get; init; }

    /// <summary>Adds assets to the modal's loader, for the overrides.</summary>
    public Action<AssetLoader>? OnSetupAssets { get; init; }

    /// <summary>Creates an object that replaces the confirm button.</summary>
    public Func<AssetLoader, SceneObject?>? OnSetupButtonOverride { get; init; }

    // Replace the modal's own frame and background.
    public ObjectTemplate? FrameOverride { get; init; }
    public ObjectTemplate? BackgroundOverride { get; init; }

    /// <summary>The colour of the texts on a bright frame. They have no outline then.</summary>
    public Color? Ink { get; init; }

    /// <summary>Plays once when the modal has opened.</summary>
    public Asset? Effect { get; init; }

    public bool ShowCloseButton { get; init; }

    public override Scene Scene => Scene.HorizontalRewardsModal;
    public override bool IsModal => true;
}
