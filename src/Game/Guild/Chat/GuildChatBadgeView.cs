using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows how many members the guild has, and how many are online.</summary>
public sealed class GuildChatBadgeView : TemplateAssetView<Player>, IStaticLocalizer
{
    private static readonly LocalizedString MEMBERS_FORMAT = LocalizedString.CreateString("{0:N0} {0:plural(member/members)}");

    private GuildChatSceneModel? _sceneModel;

    public void SetupWithSceneModel(GuildChatSceneModel? sceneModel, AssetLoader? loader, IReadOnlyList<string> withTemplates, Player? player)
    {
        _sceneModel = sceneModel;
        AnalyticsInfo = sceneModel?.AnalyticsDetails ?? "";
        Setup(player, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.String, "guild.chat.onlinemembercount");
        addImplicit(TemplateSymbolType.String, "guild.chat.membercount");
        addImplicit(TemplateSymbolType.String, "guild.chat.members");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var members = _sceneModel?.Guild?.MemberCount ?? 0;
        replacements.Add("guild.chat.onlinemembercount", Util.Format("{0:N0}", Math.Min(members, _sceneModel?.OnlineMemberCounter.Count ?? 0)));
        replacements.Add("guild.chat.membercount", Util.Format("{0:N0}", members));
        replacements.Add("guild.chat.members", MEMBERS_FORMAT.Format(members));
    }
}
