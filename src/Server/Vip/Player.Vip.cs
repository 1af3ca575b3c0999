using QV.Config;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>The end of the trial or of the subscription, whichever is later, in Unix seconds. Null for players who had neither.</summary>
    private long? VipEnd => Math.Max(Notes.VipTrialEnd, Notes.SubscriptionEnd) is > 0 and var end ? end : null;

    /// <summary>Whether the subscription was active at any time since that moment, in Unix seconds.</summary>
    internal bool HadVipSince(long moment) => _profile.VipInfo is { Active: true } || VipEnd > moment;

    internal void StartVipTrial()
    {
        Notes.VipTrialEnd = Game.UnixSeconds + Game.Rules.VipTrialDays * 24L * 60 * 60;
        UpdateVip();
        CompleteTeams();
    }

    /// <summary>Activates the subscription until then. A running one never gets shorter.</summary>
    internal void Subscribe(DateTime end)
    {
        Notes.SubscriptionEnd = Math.Max(Notes.SubscriptionEnd, end.UnixSeconds);
        UpdateVip();
        CompleteTeams();
    }

    internal void EndVip()
    {
        if (VipEnd is null) return;
        (Notes.VipTrialEnd, Notes.SubscriptionEnd) = (Math.Min(Notes.VipTrialEnd, Game.UnixSeconds), Math.Min(Notes.SubscriptionEnd, Game.UnixSeconds));
        UpdateVip();
    }

    /// <summary>Forgets trial and subscription, as if the player had never had them.</summary>
    internal void ForgetVip()
    {
        (Notes.VipTrialEnd, Notes.SubscriptionEnd) = (0, 0);
        _profile.VipInfo = null;
        UpdateVip();
    }

    /// <summary>Starts and ends the subscription in time. Offers the trial to players who never had it.</summary>
    private void UpdateVip()
    {
        var vip = _profile.VipInfo ??= new(active: false, displayLapsed: false, displayActivate: false);
        if (VipEnd is not { } end) vip.DisplayActivate = !vip.Active && Game.Rules.VipTrialDays > 0;
        else if (end > Game.UnixSeconds)
        {
            (vip.Active, vip.DisplayLapsed, vip.DisplayActivate) = (true, false, false);
            vip.EndTime = DateTimeUTC.FromDateTime(DateTime.UnixEpoch.AddSeconds(end));
        }
        else if (vip.Active) (vip.Active, vip.DisplayLapsed) = (false, true);
    }
}
