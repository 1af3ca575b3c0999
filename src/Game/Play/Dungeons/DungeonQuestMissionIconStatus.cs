using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a lock or a tick in the image beside it, or nothing for a mission that waits to be won.</summary>
public sealed class DungeonQuestMissionIconStatus : DungeonQuestMissionElement
{
    private Image _image = null!;

    [Set] public required Picture LockIcon { get; init; }
    [Set] public required Picture TickIcon { get; init; }

    public override void Setup(Mission mission, Component source)
    {
        _image.Picture = mission.ParentType != MissionParentType.DungeonQuest ? null
            : !mission.IsUnlocked() ? LockIcon
            : mission.PlayerClearedMission() ? TickIcon : null;
        _image.Enabled = _image.Picture is not null;
    }

    protected override void OnCreated()
    {
        _image = Object.Need<Image>();
        (_image.Color, _image.Enabled) = (Color.White, false);
    }
}
