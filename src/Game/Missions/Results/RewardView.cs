using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A reward in the row of treasures. Its large card is shown first.</summary>
public sealed class RewardView : Component
{
    private ItemCard? _small, _large;
    private Reward _reward = null!;

    /// <summary>The parent of all visible parts.</summary>
    [Set] public required SceneObject Holder { get; init; }

    /// <summary>The parent of the small card.</summary>
    [Set] public required SceneObject CardPlace { get; init; }

    /// <summary>Marks rewards of the first victory.</summary>
    [Set] public required SceneObject FirstVictoryTag { get; init; }

    public SceneObject? Large => _large.Live()?.Object;

    /// <param name="reward">One that has a card.</param>
    public void Setup(Reward reward, bool isFirstVictory)
    {
        _reward = reward;
        FirstVictoryTag.Active = isFirstVictory;
        _small = LootUtils.SmallCardForReward(reward)!;
        _small.Rect.SetParentAndFill(CardPlace);
        LootUtils.MarkCopy(_small, reward);
        LootUtils.SetupDetails(_small, reward, static details => SceneManager.Instance.PushScene(details));
    }

    public void ShowLarge(SceneObject place)
    {
        if (!_large.IsAlive()) _large = LootUtils.CardForReward(_reward)!;
        _large.Button.Enabled = false;
        LootUtils.MarkCopy(_large, _reward);
        _large.Rect.SetParentAndFill(place);
        _large.Transform.LocalScale = Vector3.One;
    }

    public void HideLarge()
    {
        _large.Live()?.Destroy();
        _large = null;
    }

    /// <summary>Returns the cards to their pools.</summary>
    public void Release()
    {
        HideLarge();
        _small.Live()?.Destroy();
        _small = null;
    }
}
