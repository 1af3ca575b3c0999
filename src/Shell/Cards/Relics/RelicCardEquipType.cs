using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object for relics, or for gambits.</summary>
public sealed class RelicCardEquipType : RelicCardElement
{
    [Set] public EquipType EquipType { get; init; }
    [Set] public bool Invert { get; init; }

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) =>
        Object.Active = relic is not null && (relic.EquipType == EquipType) != Invert;
}
