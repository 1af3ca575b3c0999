using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A label across a card that can't be selected. The card fades behind it.</summary>
public sealed class CardMark : Component
{
    private const float Faded = 0.42f, FadedPlate = 0.5f, PopSeconds = 0.15f, PulseScale = 1.1f, PulseSeconds = 0.05f;

    /// <summary>The part of the card that fades.</summary>
    [Set] public Group? Face { get; init; }

    /// <summary>The name below the card, which fades if the card can't be selected.</summary>
    [Set] public Group? Plate { get; init; }

    [Set] public required Label Text { get; init; }
    [Set] public required Image Icon { get; init; }

    /// <summary>The background of the number.</summary>
    [Set] public required SceneObject Badge { get; init; }

    [Set] public required Label Number { get; init; }

    /// <param name="number">If above 0, the card is selected and shows this number.</param>
    public void Show(string? text, Picture? icon, int number, bool canSelect)
    {
        Object.Active = text is not null || icon is not null || number > 0;
        Badge.Active = number > 0;
        if (number == 0) EndAnimation();
        Number.Text = Util.Format("{0:N0}", number);
        Text.Object.Active = text is not null;
        if (Face.IsAlive()) Face.Opacity = Object.Active ? Faded : 1;
        if (Plate.IsAlive()) Plate.Opacity = canSelect ? 1 : FadedPlate;
        Text.Text = text ?? "";
        Icon.Picture = icon;
        Icon.Object.Active = icon is not null;
    }

    /// <summary>Lets the number pop up, or pulse if another one was there before.</summary>
    public void AnimateNumber(bool isNew)
    {
        EndAnimation();
        var badge = Badge.Rect;
        if (!isNew)
        {
            badge.Pulse(PulseScale, PulseSeconds);
            return;
        }
        badge.LocalScale = default;
        badge.ScaleTo(1, PopSeconds, Ease.BackOut);
    }

    private void EndAnimation()
    {
        Badge.Rect.CancelTweens();
        Badge.Rect.LocalScale = Vector3.One;
    }
}
