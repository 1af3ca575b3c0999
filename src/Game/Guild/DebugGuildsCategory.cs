using QV.Protocol.Debug;

namespace QV;

public sealed class DebugGuildsCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.GuildsAndFriends;

    protected override void SetupLayout()
    {
        AddCategoryButton("Guilds & Friends 🎎");
        AddButton("Fill Guild 🏠", static () => new FillGuildRequest(), showConfirmation: true);
        AddButton("Give Friend Invite 📩", static () => new AddFriendInviteRequest());
        AddButton("Reset Social Cooldown Timers", static () => new ResetSocialCooldownTimersRequest());
    }
}
