using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows how many members the guild has, and how many are online.</summary>
public sealed class GuildChatBadgeView : TemplateAssetView<Player>, IStaticLocalizer
{
    private static readonly LocalizedString MEMBERS_FORMAT = LocalizedString.CreateString("{0:N0} {0:plural(member/members)}");

    private static readonly ViewSymbols<GuildChatBadgeView> Symbols = new()
    {
        { "guild.chat.onlinemembercount", static view => Util.Format("{0:N0}", Math.Min(view.Members, view._sceneModel?.OnlineMemberCounter.Count ?? 0)) },
        { "guild.chat.membercount", static view => Util.Format("{0:N0}", view.Members) },
        { "guild.chat.members", static view => MEMBERS_FORMAT.Format(view.Members) },
    };

    private GuildChatSceneModel? _sceneModel;

    public void SetupWithSceneModel(GuildChatSceneModel? sceneModel, AssetLoader? loader, IReadOnlyList<string> withTemplates, Player? player)
    {
        _sceneModel = sceneModel;
        AnalyticsInfo = sceneModel?.AnalyticsDetails ?? "";
        Setup(player, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, this);

    private int Members => _sceneModel?.Guild?.MemberCount ?? 0;
}
