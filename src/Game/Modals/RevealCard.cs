using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A card that grows, waits, and turns over in a burst of light.</summary>
public sealed class RevealCard : Component
{
    private const float ScaleDuration = 0.25f, FlipDelay = 0.5f, FlipDuration = 0.3f, LightDelay = 0.15f, FadeSeconds = 0.1f;

    [Set] public required CardFlip Flip { get; init; }

    /// <summary>The parent of the item's own card.</summary>
    [Set] public required SceneObject Face { get; init; }

    /// <summary>Fades in while the card turns.</summary>
    [Set] public required Group Light { get; init; }

    /// <summary>Plays while the card grows.</summary>
    [Set] public SoundClip? RiseSound { get; init; }

    [Set] public required SoundClip FlipSound { get; init; }

    /// <summary>Shows a new card, still invisible.</summary>
    public void Setup(ItemCard card)
    {
        Recycle();
        Object.Active = true;
        Flip.ShowSide(back: false);
        Transform.LocalScale = Vector3.Zero;
        card.Object.SetParent(Face);
        card.Rect.Pivot = new(0.5f);
        card.Rect.Fill();
        card.Button.Enabled = false;
        card.Object.Active = true;
    }

    public IEnumerator Reveal()
    {
        if (RiseSound is not null) AudioManager.Instance.PlayOneShot(RiseSound);
        yield return Transform.ScaleTo(1, ScaleDuration, Ease.BackOut);
        yield return Wait.Seconds(FlipDelay);
        Light.FadeTo(1, FadeSeconds, unscaled: true, delay: LightDelay);
        AudioManager.Instance.PlayOneShot(FlipSound);
        yield return Flip.Flip(FlipDuration);
    }

    /// <summary>Shows the other side at once.</summary>
    public void Finish()
    {
        Transform.CancelTweens();
        Light.CancelTweens();
        Flip.ShowSide(back: true);
        Transform.LocalScale = Vector3.One;
        FadeLight(1);
    }

    public Tween FadeLight(float opacity) => Light.FadeTo(opacity, FadeSeconds, unscaled: true);

    /// <summary>Returns the item's card to its pool.</summary>
    public void Recycle()
    {
        foreach (var child in Face.Children.ToArray()) PoolableObject.Release(child);
    }

    protected override void OnCreated() => Light.Opacity = 0;
}
