using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>One of the numbered places for what is spent. A tap gives it back.</summary>
public sealed class PowerupSlot : Component
{
    private HeroCard? _card;

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required Label Number { get; init; }

    /// <summary>Contains the material. It leaves the slot for the flight.</summary>
    [Set] public required SceneObject Content { get; init; }

    /// <summary>The picture of a potion or a relic. Heroes have a card.</summary>
    [Set] public required AsyncImage Icon { get; init; }

    public PowerupMaterial? Material { get; private set; }

    /// <param name="material">Null for a free place.</param>
    /// <param name="hero">The record, if the material is a hero.</param>
    public void Show(PowerupMaterial? material, Profile.Hero? hero = null)
    {
        if (material == Material) return;
        Clear();
        Material = material;
        Number.Object.Active = material is null;
        Icon.Object.Active = material is not null && hero is null;
        Button.Enabled = material is not null;
        if (material is not { } shown) return;
        if (hero is null)
        {
            Icon.Setup(shown.IsPotion ? ConfigManager.Data.Currencies[shown.Id].Asset : ProfileManager.Player.Relics![shown.Id].ConfigRelic.IconAsset);
            return;
        }
        hero.ClearPvpBadges();
        _card = ChromeManager.Instance.Cards.MediumCardForHero(hero);
        _card.Button.Enabled = false;
        foreach (var badge in _card.Object.GetAllBelow<HeroCardNewBadge>(inactiveToo: true)) badge.Object.Active = false;
        _card.Object.SetParent(Content);
        _card.Rect.Fill(new(3, 1, 3, 1));
    }

    /// <summary>Lets what is in the place fly here from a card.</summary>
    /// <param name="sky">Above everything that it passes.</param>
    public Tween FlyFrom(SceneObject card, SceneObject sky, float seconds)
    {
        var content = Content.Rect;
        Land();
        // It would stretch over the whole sky.
        var size = content.Size;
        content.AnchorMin = content.AnchorMax = new(0.5f);
        content.SizeDelta = size;
        Content.SetParent(sky, keepPlace: true);
        var (restingPosition, scale) = (content.LocalPosition, content.LocalScale);
        content.Position = card.Transform.ToWorld(new(card.Rect.Box.Center, 0));
        content.LocalScale = scale * (card.Rect.Width / size.X);
        content.ScaleTo(scale, seconds);
        return ((Transform)content).MoveTo(restingPosition, seconds, then: Land);
    }

    /// <summary>Lets the material move up from the next slot.</summary>
    public void SlideFrom(PowerupSlot next, float seconds)
    {
        Content.Transform.CancelTweens();
        Content.Rect.AnchoredPosition = next.Rect.AnchoredPosition - Rect.AnchoredPosition;
        Content.Rect.MoveTo(Vector2.Zero, seconds, Ease.Out);
    }

    protected override void OnDestroyed() => Clear();

    private void Land()
    {
        Content.Transform.CancelTweens();
        Content.SetParent(Object);
        Content.Transform.LocalScale = Vector3.One;
        Content.Rect.Fill();
    }

    private void Clear()
    {
        if (_card.IsAlive()) _card.Destroy();
        _card = null;
        Icon.Reset();
    }
}
