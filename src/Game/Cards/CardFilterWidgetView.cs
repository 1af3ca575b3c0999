using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A row of the filter window: a filter with its selected choice, or one of the choices.</summary>
public sealed class CardFilterWidgetView : Component
{
    private const int SetWeight = 800, UnsetWeight = 600;

    private static readonly Color Set = Util.StringToColor("#ffc23c"), Unset = Util.StringToColor("#8fd8cc");

    /// <summary>Null for choices.</summary>
    [Set] public Label? Label { get; init; }

    [Set] public required Label Text { get; init; }
    [Set] public required AsyncImage Icon { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    /// <summary>Marks the selected choice.</summary>
    [Set] public SceneObject? Selection { get; init; }

    public void SetupForFilterType(CardFilterType filterType, ICardFilter? selectedValue) =>
        Show(filterType.Label, selectedValue?.Display ?? CardFilterType.NO_FILTER, selectedValue?.IconAsset, isSet: selectedValue is not null);

    public void Show(string? label, string? text, Asset? icon, bool isSet)
    {
        if (Label.IsAlive())
        {
            Label.Text = label ?? "";
            (Text.Color, Text.Weight) = isSet ? (Set, SetWeight) : (Unset, UnsetWeight);
        }
        Text.Text = text ?? "";
        Icon.Object.Active = icon is not null;
        Icon.Setup(icon);
        if (Selection.IsAlive()) Selection.Active = isSet;
    }
}
