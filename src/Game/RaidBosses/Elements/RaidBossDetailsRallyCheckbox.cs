namespace QV;

/// <summary>Lets the check box beside it decide whether the player calls friends with the first attack.</summary>
public sealed class RaidBossDetailsRallyCheckbox : RaidBossDetailsElement
{
    public bool IsChecked => Object.Need<ButtonCheckbox>().IsChecked;

    public void SetupCheckbox(bool boxIsChecked)
    {
        var checkbox = Object.Need<ButtonCheckbox>();
        checkbox.Setup(boxIsChecked);
        Object.Need<DarkenButton>().Setup(checkbox.OnButtonPressed);
    }

    public override void Setup(RaidBossObservable observable)
    {
        var boss = observable.RaidBoss;
        Object.Need<DarkenButton>().Disabled = boss.ConfigRaidBoss!.GuildOnly || !boss.IsAlive || !boss.HasRoomForOthers;
    }
}
