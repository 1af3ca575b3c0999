using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if the player has at least that many stars, or, if inverted, fewer.</summary>
public sealed class MissionNodeStarVisibility : MissionNodeElement
{
    public enum Stars { One, Two, Three }

    [Set] public Stars StarCount { get; set; }
    [Set] public bool Invert { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source) =>
        Object.Active = mission.StarCount(ProfileManager.Player) > (int)StarCount != Invert;
}
