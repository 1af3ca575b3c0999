using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A pack with its lid, its light and its sounds.</summary>
public sealed class GachaPackView : Component
{
    private const float SwingSeconds = 0.083f, SwingTurn = 5, PauseSeconds = 0.35f, LookSeconds = 1.2f, LidSeconds = 0.22f, LidSize = 1.14f;
    private const int Swings = 6;

    /// <summary>For offers without a view of their own.</summary>
    private const string Default = "packs/trunk";

    [Set] public required SceneObject Closed { get; init; }
    [Set] public required SceneObject Opened { get; init; }

    /// <summary>Shines out of the open pack.</summary>
    [Set] public required SceneObject Light { get; init; }

    /// <summary>Look out of the closed pack between two shakes.</summary>
    [Set] public required SceneObject Eyes { get; init; }

    [Set] public required ParticleSystem Paper { get; init; }
    [Set] public required SoundClip ShakeSound { get; init; }
    [Set] public required SoundClip OpenSound { get; init; }

    /// <summary>The colour of the room while nobody has stepped out yet.</summary>
    [Set] public Color Ground { get; init; } = new(0.22f, 0.56f, 0.75f);

    /// <summary>Returns the pack's template. An offer without one looks like its first pack. Null for the default.</summary>
    public static Asset? AssetOf(GachaOffer offer) => ConfigManager.Data.Assets.GetValueOrDefault(
        offer.AnimAssetId is { Length: > 0 } own ? own : offer.GachaPacks.FirstOrDefault()?.AssetForAnimId ?? "");

    /// <summary>Makes the view of a pack, as large as its parent.</summary>
    /// <param name="loader">Has loaded <see cref="AssetOf"/>.</param>
    public static GachaPackView Make(GachaOffer offer, AssetLoader loader, SceneObject parent)
    {
        var view = (AssetOf(offer) is { } asset ? loader.NeedAsset<ObjectTemplate>(asset.AssetId).Make(parent) : parent.Make(Default)).Need<GachaPackView>();
        view.Close();
        return view;
    }

    public void Close()
    {
        this.CancelTweens();
        Rect.CancelTweens();
        (Rect.Turn, Rect.LocalScale) = (0, new(1));
        Closed.Active = true;
        Opened.Active = false;
        Light.Active = false;
        Eyes.Active = false;
    }

    /// <summary>Shakes until it is stopped, if the purchase takes its time.</summary>
    public IEnumerator Rattle()
    {
        yield return Wait.Seconds(PauseSeconds);
        while (true)
        {
            Eyes.Active = false;
            yield return Shake();
            yield return Wait.Seconds(PauseSeconds);
            Eyes.Active = true;
            yield return Wait.Seconds(LookSeconds);
        }
    }

    public IEnumerator Shake()
    {
        AudioManager.Instance.PlayOneShot(ShakeSound);
        for (var i = 1; i <= Swings; i++) yield return Rect.TurnTo(i == Swings ? 0 : i % 2 == 0 ? -SwingTurn : SwingTurn, SwingSeconds);
    }

    public void Open()
    {
        if (Opened.Active) return;
        ShowOpen();
        AudioManager.Instance.PlayOneShot(OpenSound);
        Paper.Rewind();
        Rect.LocalScale = new(LidSize);
        Rect.ScaleTo(1, LidSeconds, Ease.BackOut);
    }

    /// <summary>Shows the end of the animation, without its sound.</summary>
    public void ShowOpen()
    {
        Close();
        (Closed.Active, Opened.Active, Light.Active) = (false, true, true);
    }
}
