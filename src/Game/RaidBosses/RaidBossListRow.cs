using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>
/// A boss in the list, or a series of bosses. It keeps its state while the table creates and returns its view, and while other screens
/// cover the list.
/// </summary>
public sealed class RaidBossListRow
{
    public const float SLIDE_ANIMATION = 0.5f, SHRINK_DELAY = 0.25f;
    private const float InDelay = 0.1f;

    public enum AnimationState
    {
        /// <summary>Claimed. It leaves the list when the server has answered.</summary>
        Dismissed,

        /// <summary>The list drops it.</summary>
        Removed,

        /// <summary>Has no view, since it is out of sight.</summary>
        Ejected,
        Present,
        Adding,
        Removing,
    }

    private List<ThriftServer.ResponseWithErrors<RBClaimResponse>> _pendingResponses = [];
    private RaidBoss.State _renderedBossState = RaidBoss.State.None;
    private SceneObject? _rowObject;
    private AssetLoader? _loader;
    private double _animationStart;
    private bool _isNew = true;

    public RaidBossListRow(RaidBoss boss)
    {
        Observable = new(boss);
        Observable.Changed += (_, _) => RaidBossWasUpdated();
        if (boss.ConfigRaidBoss is { ListTemplateIds.Count: 0, RaidBossId: var id } && World.Current.Service<Logged>().Add(id))
            World.Current.Log.Info($"the raid boss {id} has no ListTemplateIds");
    }

    public AnimationState State { get; private set; } = AnimationState.Ejected;

    /// <summary>The screens that the list opens forward their changes to it.</summary>
    public RaidBossObservable Observable { get; }

    public RaidBoss Boss => Observable.RaidBoss;

    /// <summary>Identifies the boss, or its series.</summary>
    public string Key => Boss.MultiBossParentId;

    public bool IsActive => State is not (AnimationState.Dismissed or AnimationState.Removed);
    public bool IsRemoving => State == AnimationState.Removing;

    /// <summary>Whether the state of the boss has changed, as when its time has run out. Bosses that a release has removed keep their look.</summary>
    public bool NeedsUpdate => Boss.ConfigRaidBoss is not null && _rowObject.IsAlive() && IsActive && !IsRemoving && _renderedBossState != Boss.GetState();

    /// <summary>Whether the server has answered all claims.</summary>
    public bool IsDismissed => State == AnimationState.Dismissed && _pendingResponses.TrueForAll(static claim => claim.Done);

    private static double Now => World.Current.Clock.Time;

    /// <summary>The part of the height that the row takes. It shrinks while the row slides out.</summary>
    public float HeightFactor => State switch
    {
        AnimationState.Dismissed or AnimationState.Removed => 0,
        AnimationState.Removing => 1 - Ease.InOut.At((float)Math.Clamp((Now - _animationStart) / (SLIDE_ANIMATION - SHRINK_DELAY), 0, 1)),
        _ => 1,
    };

    /// <summary>Takes a newer version of the boss, or the next boss of its series.</summary>
    public void Update(RaidBoss newBoss)
    {
        if (newBoss == Boss || newBoss.Id == Boss.Id && newBoss.Revision < Boss.Revision) return;
        if (newBoss.Id == Boss.Id && newBoss.Revision == Boss.Revision) Observable.Adopt(newBoss);
        else Observable.RaidBossDidChange(newBoss, [], sourceId: null, playersToRally: null);
    }

    /// <summary>Returns the row's view. The table shows it.</summary>
    public SceneObject? GetItem(ObjectPool views, RaidBossListController list)
    {
        if (!IsActive || _rowObject.IsAlive()) return _rowObject;
        _rowObject = views.SpawnObject();
        _rowObject.Active = true;
        Configure(list);
        State = AnimationState.Present;
        if (!_isNew) return _rowObject;
        _isNew = false;
        State = AnimationState.Adding;
        Animator.AnimateBannerViewIn(SLIDE_ANIMATION, InDelay, Ease.BackOut, () => State = AnimationState.Present);
        return _rowObject;
    }

    private RaidBossInstanceViewAnimator Animator => _rowObject!.Need<RaidBossInstanceViewAnimator>();

    private void Configure(RaidBossListController list)
    {
        _loader = list.AssetLoader;
        ShowBoss(immediate: true);
        _rowObject!.GetOrAdd<DarkenButton>().Setup(_ => list.OnRaidBossPressed(this));
        foreach (var button in _rowObject.GetAllBelow<RaidBossInstanceButtonClaim>(inactiveToo: true))
            button.OnButtonCallback = () => list.OnRaidBossClaimPressed(this);
    }

    /// <summary>Slides the row out.</summary>
    /// <param name="setAfter">The state after that.</param>
    public void Remove(AnimationState setAfter)
    {
        if (!_rowObject.IsAlive())
        {
            State = setAfter;
            return;
        }
        Animator.Stop();
        (State, _animationStart) = (AnimationState.Removing, Now + SHRINK_DELAY);
        Animator.AnimateBannerViewOut(SLIDE_ANIMATION, 0, Ease.In, () => State = setAfter);
    }

    /// <summary>Claims the rewards, or removes a boss that is over. Refused bosses return to the list.</summary>
    public void RBClaim()
    {
        _pendingResponses = Boss.RequestClaims();
        Remove(AnimationState.Dismissed);
    }

    /// <summary>Returns the claims that failed, and forgets them all.</summary>
    public List<Protocol.Error?> TakeFailures()
    {
        var failed = _pendingResponses.FindAll(static claim => claim.Payload is null);
        _pendingResponses = [];
        return failed.ConvertAll(static claim => claim.Error);
    }

    public bool HasView(SceneObject item) => _rowObject == item;

    /// <summary>Takes back the view, which has left the visible part of the table.</summary>
    public void EjectItem()
    {
        // Both the view and its animator have to be reset.
        PoolableObject.Release(_rowObject);
        _rowObject = null;
        if (IsRemoving) State = _pendingResponses.Count > 0 ? AnimationState.Dismissed : AnimationState.Removed;
        else if (IsActive) State = AnimationState.Ejected;
    }

    private void RaidBossWasUpdated()
    {
        if (_rowObject.IsAlive() && IsActive && !IsRemoving) ShowBoss(immediate: false);
    }

    /// <summary>Shows the current state of the boss.</summary>
    public void ShowBoss(bool immediate)
    {
        Animator.Setup(Boss, _loader, Boss.ConfigRaidBoss!.ListTemplateIds, immediate);
        _renderedBossState = Boss.GetState();
    }

    /// <summary>The bosses that the log has already mentioned.</summary>
    private sealed class Logged : HashSet<string>;
}
