using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The map of a region in a world that shows one region at a time: a button for each mission, and the paths between them.</summary>
public sealed class QuestMap : Component
{
    /// <summary>Seconds between two dots while a path appears.</summary>
    private const float DelayBetweenDots = 0.625f;

    private readonly List<QuestMapMissionPathDot> _allDots = [];
    private readonly List<QuestMapMissionButton> _buttons = [];
    private readonly Dictionary<string, List<QuestMapMissionPathDot>> _missionPaths = [];
    private List<LayoutRect> _buttonAnchors = [];
    private SceneObject? _hudRoot;

    /// <summary>Its children are the positions of the missions, in order.</summary>
    [Set] public required LayoutRect ButtonAnchorsRoot { get; init; }

    [Set] public required string ButtonTemplate { get; init; }
    [Set] public required string PathDotTemplate { get; init; }

    // The pictures of buttons and their glow, by affinity.

    [Set] public required Picture FireAffinityMission { get; init; }
    [Set] public required Picture FireAffinityGlow { get; init; }
    [Set] public required Picture EarthAffinityMission { get; init; }
    [Set] public required Picture EarthAffinityGlow { get; init; }
    [Set] public required Picture WaterAffinityMission { get; init; }
    [Set] public required Picture WaterAffinityGlow { get; init; }
    [Set] public required Picture LightAffinityMission { get; init; }
    [Set] public required Picture LightAffinityGlow { get; init; }
    [Set] public required Picture DarkAffinityMission { get; init; }
    [Set] public required Picture DarkAffinityGlow { get; init; }
    [Set] public required Picture LockedMission { get; init; }

    /// <summary>Called with the id of the mission whose button was pressed.</summary>
    public event Action<string>? MissionPressed;

    public string QuestId { get; private set; } = "";

    /// <summary>Whether all buttons are ready, including their pictures.</summary>
    public bool IsDone => _buttons.TrueForAll(static button => !button.Object.Active || button.IsDone);

    public Picture? SpriteForAffinity(AffinityID affinity) => affinity switch
    {
        AffinityID.Fire => FireAffinityMission,
        AffinityID.Earth => EarthAffinityMission,
        AffinityID.Water => WaterAffinityMission,
        AffinityID.Light => LightAffinityMission,
        AffinityID.Dark => DarkAffinityMission,
        _ => null,
    };

    public Picture? GlowForAffinity(AffinityID affinity) => affinity switch
    {
        AffinityID.Fire => FireAffinityGlow,
        AffinityID.Earth => EarthAffinityGlow,
        AffinityID.Water => WaterAffinityGlow,
        AffinityID.Light => LightAffinityGlow,
        AffinityID.Dark => DarkAffinityGlow,
        _ => null,
    };

    public List<string> GetMissionIDs() => CampaignProgress.MissionsOnMap(QuestId);

    /// <summary>Returns null for missions that are not on the map.</summary>
    public LayoutRect? AnchorForMission(string missionId) =>
        GetMissionIDs().IndexOf(missionId) is >= 0 and var at && at < _buttonAnchors.Count ? _buttonAnchors[at] : null;

    /// <inheritdoc cref="AnchorForMission"/>
    public QuestMapMissionButton? ButtonForMission(string missionId) => _buttons.Find(button => button.Object.Active && button.MissionId == missionId);

    /// <param name="spawn">Creates buttons and dots from a template.</param>
    public void LoadWithQuest(string newQuestId, Func<string, SceneObject> spawn)
    {
        QuestId = newQuestId;
        _missionPaths.Clear();
        if (_buttonAnchors.Count == 0)
        {
            _buttonAnchors = [.. ButtonAnchorsRoot.Object.Children.Select(static anchor => anchor.Rect)];
            // The first mission is drawn over all others.
            foreach (var anchor in _buttonAnchors) anchor.Object.SiblingIndex = 0;
        }
        var missions = GetMissionIDs().Select(static id => ConfigManager.Data.Missions[id]).ToList();
        for (var i = 0; i < Math.Min(missions.Count, _buttonAnchors.Count); i++)
        {
            AddButton(missions[i], _buttonAnchors[i], IsOpen(i), spawn);
            if (i + 1 < Math.Min(missions.Count, _buttonAnchors.Count) && IsOpen(i) && missions[i + 1].IsUnlocked())
                AddPath(missions[i], _buttonAnchors[i], _buttonAnchors[i + 1], spawn);
        }

        bool IsOpen(int at) => at == 0 || missions[at].IsUnlocked();
    }

    /// <summary>Hides the parts that <see cref="AnimateUnlockMissionId"/> reveals.</summary>
    public void PrepareAnimateUnlockMissionId(string missionId)
    {
        if (PathTo(missionId) is not { } path) return;
        foreach (var dot in path) dot.Object.Active = false;
        ButtonForMission(missionId)?.PrepareUnlockAnimation();
    }

    /// <summary>Reveals the path to a mission, then the mission. The first one has no path.</summary>
    public IEnumerator AnimateUnlockMissionId(string missionId)
    {
        if (PathTo(missionId) is not { } path) yield break;
        foreach (var dot in path)
        {
            dot.Object.Active = true;
            dot.TurnOnGlow();
            dot.TurnOffGlow(animate: true);
            yield return Wait.Seconds(DelayBetweenDots);
        }
        if (ButtonForMission(missionId) is { } button) yield return button.StartUnlockAnimation();
        while (path.Exists(static dot => dot.Animating)) yield return null;
    }

    /// <summary>Returns buttons and dots to their pools.</summary>
    public new void Destroy()
    {
        foreach (var dot in _allDots) dot.Destroy();
        foreach (var button in _buttons) button.Destroy();
        Object.Destroy();
    }

    protected override void OnCreated() => _hudRoot = new SceneObject("MissionHud", Object, layout: true);

    private List<QuestMapMissionPathDot>? PathTo(string missionId)
    {
        var missions = GetMissionIDs();
        return missions.IndexOf(missionId) is > 0 and var at ? _missionPaths.GetValueOrDefault(missions[at - 1], []) : null;
    }

    private void AddButton(Mission mission, LayoutRect anchor, bool unlocked, Func<string, SceneObject> spawn)
    {
        _hudRoot!.Rect.Fill();
        var button = spawn(ButtonTemplate).Need<QuestMapMissionButton>();
        button.Rect.SetParentAndCenter(anchor.Object);
        button.Object.Active = true;
        button.SetupWithMission(mission, SpriteForAffinity(mission.AffinityId), GlowForAffinity(mission.AffinityId), LockedMission, unlocked);
        button.MissionPressed += id => MissionPressed?.Invoke(id);
        button.LiftDecorations(_hudRoot);
        _buttons.Add(button);
    }

    private void AddPath(Mission mission, LayoutRect from, LayoutRect to, Func<string, SceneObject> spawn)
    {
        var path = _missionPaths[mission.MissionId] = [];
        foreach (var place in MissionPath.Dots(from, to, ConfigManager.Data.Settings))
        {
            var dot = spawn(PathDotTemplate).Need<QuestMapMissionPathDot>();
            dot.Object.Name = $"Dot-{mission.MissionId}-{path.Count}";
            dot.Object.SetParent(ButtonAnchorsRoot.Object);
            dot.Object.SiblingIndex = 0;
            dot.Object.Active = true;
            (dot.Transform.LocalScale, dot.Transform.Position) = (System.Numerics.Vector3.One, place);
            dot.TurnOffGlow(animate: false);
            path.Add(dot);
            _allDots.Add(dot);
        }
    }
}
