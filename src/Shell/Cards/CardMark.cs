using Vantorial.Engine;

namespace QV;

/// <summary>A label across a card that can't be selected. The card fades behind it.</summary>
public sealed class CardMark : Component
{
    private const float Faded = 0.42f;

    /// <summary>The part of the card that fades.</summary>
    [Set] public Group? Face { get; init; }

    [Set] public required Label Words { get; init; }
    [Set] public required Image Icon { get; init; }

    /// <summary>Holds the number.</summary>
    [Set] public required SceneObject Seal { get; init; }

    [Set] public required Label Number { get; init; }

    /// <param name="number">If above 0, the card is selected and shows this number.</param>
    public void Show(string? words, Picture? icon, int number)
    {
        Object.Active = words is not null || icon is not null || number > 0;
        Seal.Active = number > 0;
        Number.Text = Util.Format("{0:N0}", number);
        Words.Object.Active = words is not null;
        if (Face.IsAlive()) Face.Opacity = Object.Active ? Faded : 1;
        Words.Text = words ?? "";
        Icon.Picture = icon;
        Icon.Object.Active = icon is not null;
    }
}
