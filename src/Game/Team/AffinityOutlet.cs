using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A team's strength in one affinity, with its icon and, where there is room, its name.</summary>
public sealed class AffinityOutlet : Component
{
    [Set] public required Label Attack { get; init; }
    [Set] public Label? Display { get; init; }
    [Set] public required AsyncImage Image { get; init; }

    public void Setup(AffinityID affinity)
    {
        Image.Setup(affinity.GetIconAsset());
        if (!Display.IsAlive()) return;
        Display.Color = affinity.GetTextColor();
        // Hearts heal instead of attacking, so their label has its own text.
        if (affinity != AffinityID.Health) Display.Text = affinity.GetDisplay() ?? "";
    }
}
