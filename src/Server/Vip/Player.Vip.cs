namespace QV.Server;

public sealed partial class Player
{
    /// <summary>Whether the subscription was active at any time since that moment, in Unix seconds.</summary>
    internal bool HadVipSince(long moment) => _profile.VipInfo is { Active: true } || (Notes.IsSetVipTrialEnd && Notes.VipTrialEnd > moment);

    /// <summary>Offers the trial of the subscription to players who never had it, and ends it in time.</summary>
    private void UpdateVipTrial()
    {
        var vip = _profile.VipInfo ??= new(active: false, displayLapsed: false, displayActivate: false);
        if (!Notes.IsSetVipTrialEnd) vip.DisplayActivate = !vip.Active && Game.Rules.VipTrialDays > 0;
        else if (vip.Active && Notes.VipTrialEnd <= Game.UnixSeconds) (vip.Active, vip.DisplayLapsed) = (false, true);
    }
}
