using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

// The table: the guild, the applicants, the members by rank, and the invitation of others.
public sealed partial class GuildDetailsSceneController : ITableDataSource, ITableDataSourceAdditions
{
    private const string ApplicantCellPrefab = "guilds/applicant", GuildMemberCellPrefab = "guilds/member", SectionHeaderPrefab = "guilds/sectionHead";
    private const int BannerSection = 0, ApplicantSection = 1, FirstMemberSection = 2;
    private const float SectionSpacing = 12;

    private ObjectPool _applicantCellPool = null!, _guildMemberCellPool = null!, _sectionHeaderPool = null!;
    private List<GuildMemberTypeDisplay> _memberTypeDisplays = [];
    private Dictionary<GuildMemberType, List<SocialBasicInfo>> _members = [];
    private SceneObject? _inviteSection;
    private bool _showApplicantSection, _showInviteSection;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of what is out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    [Set] public required GuildInfoView TopBanner { get; init; }

    /// <summary>The guild's name and tag.</summary>
    [Set] public required Label NameText { get; init; }

    [Set] public required SceneObject Emblem { get; init; }

    /// <summary>The leaders of the first members, the most important place first.</summary>
    [Set] public required List<AsyncSkeleton> Troupe { get; init; }

    // The rows of buttons below the description.
    [Set] public required SceneObject JoinSubSection { get; init; }
    [Set] public required SceneObject InvitationSubSection { get; init; }

    public int NumberOfSections(TableRect tableRect) => FirstMemberSection + _memberTypeDisplays.Count + 1;

    public float SpacingForSection(TableRect tableRect, int section) => SizeForHeader(tableRect, section).Y > 0 ? SectionSpacing : 0;

    public int NumberOfItems(TableRect tableRect, int section) =>
        section == ApplicantSection ? _showApplicantSection ? Model.JoinApplications.Count : 0 : MembersIn(section)?.Count ?? 0;

    public Vector2 SizeForItem(TableRect tableRect, int section, int index) =>
        (section == ApplicantSection ? _applicantCellPool : _guildMemberCellPool).ReferencedObject.Rect.Size;

    public SceneObject Item(TableRect tableRect, int section, int index) =>
        section == ApplicantSection ? ApplicantCell(Model.JoinApplications[index]) : MemberCell(MembersIn(section)![index]);

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => PoolableObject.Release(obj);

    public Vector2 SizeForHeader(TableRect tableRect, int section)
    {
        if (section == BannerSection) return TopBanner.Rect.Size;
        if (section == FirstMemberSection + _memberTypeDisplays.Count) return _showInviteSection ? _inviteSection!.Rect.Size : Vector2.Zero;
        return NumberOfItems(tableRect, section) > 0 ? _sectionHeaderPool.ReferencedObject.Rect.Size : Vector2.Zero;
    }

    public SceneObject? HeaderItem(TableRect tableRect, int section)
    {
        if (SizeForHeader(tableRect, section) == Vector2.Zero) return null;
        if (section == BannerSection) return TopBanner.Object;
        if (section == FirstMemberSection + _memberTypeDisplays.Count) return _inviteSection;
        var header = _sectionHeaderPool.SpawnObject();
        var view = header.Need<GuildSectionHeader>();
        if (section == ApplicantSection) view.Setup($"{GUILD_DETAILS_APPLICANTS}", Model.JoinApplications.Count, OnRejectAllPressed);
        else view.Setup(_memberTypeDisplays[section - FirstMemberSection]);
        return header;
    }

    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj)
    {
        if (obj == TopBanner.Object || obj == _inviteSection) obj.SetParent(PrefabContainer);
        else PoolableObject.Release(obj);
    }

    protected override void OnDestroyed()
    {
        foreach (var pool in new[] { _applicantCellPool, _guildMemberCellPool, _sectionHeaderPool }) pool?.Destroy();
        base.OnDestroyed();
    }

    /// <summary>Null for sections without members.</summary>
    private List<SocialBasicInfo>? MembersIn(int section) =>
        section >= FirstMemberSection && section - FirstMemberSection < _memberTypeDisplays.Count
            ? _members[_memberTypeDisplays[section - FirstMemberSection].GuildMemberType]
            : null;

    private void SetupTable()
    {
        _applicantCellPool = ObjectPool.Of(ApplicantCellPrefab, PrefabContainer);
        _guildMemberCellPool = ObjectPool.Of(GuildMemberCellPrefab, PrefabContainer);
        _sectionHeaderPool = ObjectPool.Of(SectionHeaderPrefab, PrefabContainer);
        if (Settings.GuildDetailsInviteSectionPrefab is { Length: > 0 } invite)
            _inviteSection = GuildInfoView.SetupPrefab(invite, Model.GuildInfo, AssetLoader, PrefabContainer).Object;
        (TableRect.DataSource, TableRect.DataSourceAdditions) = (this, this);
    }

    private void ReloadTable()
    {
        TableRect.RecycleChildren(recycleAll: true);
        SetupTableData();
        TableRect.ReloadInPlace();
    }

    /// <summary>Sorts the members by rank and time.</summary>
    private void SetupTableData()
    {
        var (model, guild) = (Model, Model.GuildInfo);
        _showApplicantSection = model.JoinApplications.Count > 0 && model.SectionLayout.HasFlag(GuildDetailsSceneModel.SectionLayouts.JoinRequests);
        _showInviteSection = _inviteSection.IsAlive() && model.GuildMembers.Count < Settings.MaxMemberCount
            && model.SectionLayout.HasFlag(GuildDetailsSceneModel.SectionLayouts.InviteMembers);
        _memberTypeDisplays = [.. Data.GuildMemberTypeDisplays.Values.OrderBy(static display => display.DisplayOrder)];
        _members = _memberTypeDisplays.ToDictionary(static display => display.GuildMemberType, static _ => new List<SocialBasicInfo>());
        foreach (var member in model.GuildMembers.OrderBy(static member => member.GuildBasicInfo?.JoinTime))
            if (GuildUtils.DisplayOf(Data, member.GuildBasicInfo?.MemberType) is { } display) _members[display.GuildMemberType].Add(member);

        TopBanner.Setup(guild, AssetLoader, []);
        NameText.Text = $"{RichText.Escape(guild.Display)} <size=65%><color=#ffd873>[{RichText.Escape(guild.DisplayTag)}]</color></size>";
        ShowTroupe();
        JoinSubSection.Active = model.ButtonLayout.HasFlag(GuildDetailsSceneModel.ButtonLayouts.Join);
        InvitationSubSection.Active = model.ButtonLayout.HasFlag(GuildDetailsSceneModel.ButtonLayouts.Invitation);
        World.Layout.Rebuild(TopBanner.Rect);
    }

    private void ShowTroupe()
    {
        var stars = _memberTypeDisplays.SelectMany(display => _members[display.GuildMemberType]).ToList();
        for (var i = 0; i < Troupe.Count; i++)
        {
            var hero = i < stars.Count && stars[i].GetProfileHero(Data) is { ConfigHero: not null } leader ? leader.HeroAsset : null;
            Troupe[i].Object.Active = hero is not null;
            if (hero is not null) Troupe[i].Setup(hero.BundleId, hero.GetAnimAssetPath(), AssetType.HeroAnimated);
        }
    }

    private SceneObject ApplicantCell(InboxGuildApplication application)
    {
        var cell = _applicantCellPool.SpawnObject();
        var view = cell.Need<InboxGuildApplicationView>();
        view.Setup(application, AssetLoader);
        view.PortraitButton.Setup(_ => OnJoinRequesterCardPressed(application.Applicant));
        foreach (var button in new[] { view.OpenButton, cell.Need<DarkenButton>() })
        {
            button.Setup(_ => OnApplicantOpenPressed(application));
            button.Disabled = IsFull;
        }
        return cell;
    }

    private SceneObject MemberCell(SocialBasicInfo member)
    {
        var cell = _guildMemberCellPool.SpawnObject();
        cell.Need<SocialBasicInfoView>().Setup(member, AssetLoader, []);
        var button = cell.Need<DarkenButton>();
        button.Setup(_ => OnGuildMemberPressed(member));
        button.Enabled = member.GamerId != Player.BasicInfo?.GamerId;
        return cell;
    }
}
