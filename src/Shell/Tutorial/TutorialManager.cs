using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Manages the player's active tutorials. The server controls the progress; this class adds the tutorial objects to
/// the screens they are made for, and tells screens what to highlight.
/// </summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    /// <summary>By asset id, since tutorials can share assets.</summary>
    private readonly Dictionary<string, AssetRequest<ObjectTemplate>> _requests = [];

    private SceneObject _liveTutorials = null!;

    /// <summary>Without hidden tutorials, sorted by priority.</summary>
    public List<TutorialState> States { get; set; } = [];

    public bool IsTutorialState(params ReadOnlySpan<string> ids)
    {
        foreach (var state in States)
            if (ids.Contains(state.TutorialId)) return true;
        return false;
    }

    /// <summary>Removes them until the next screen, when the server's state applies again.</summary>
    public void KillTutorialStates(params string[] ids) => States.RemoveAll(state => ids.Contains(state.TutorialId));

    public void DebugLogTutorialStates() => World.Log.Info($"TutorialStates:\n{string.Concat(States.Select(static state => $"\t{state.TutorialId}\n"))}");

    /// <summary>Reports what the player has seen, which advances the tutorials. Failures are ignored.</summary>
    public static ThriftServer.Response<ShownHintResponse> ReportHint(string hintId) =>
        ThriftServer.Instance.Send(new ShownHintRequest(hintId), muteError: true);

    /// <summary>
    /// Runs with every screen, before it receives its model. The tutorial objects stay hidden until
    /// <see cref="ActivateInstances"/>.
    /// </summary>
    public IEnumerator SetupScene()
    {
        if (StartupManager.Instance.SafeMode || ProfileManager.Player is not { } player) yield break;
        foreach (var previous in _liveTutorials.Children.ToArray()) previous.Destroy();
        var states = States = [.. player.Tutorials.Where(state => state.Priority != TutorialPriority.Hidden).OrderBy(state => state.Priority)];
        var assets = states.Select(state => state.AssetId).Where(ConfigManager.Data.Assets.ContainsKey).Distinct().ToList();
        foreach (var (id, request) in _requests.Where(entry => !assets.Contains(entry.Key)).ToList()) Release(id, request);
        while (states == States && assets.ConvertAll(Request).Exists(static request => request is { Done: false })) yield return null;
        // The set-up was restarted meanwhile.
        if (states != States) yield break;
        foreach (var id in assets) Request(id)?.Asset?.Make(_liveTutorials);
    }

    /// <summary>Shows the tutorial objects when the current screen accepts input.</summary>
    public void ActivateInstances()
    {
        var scene = SceneManager.Instance.PeekScene()?.Model.Scene ?? Scene.Unknown;
        foreach (var hook in _liveTutorials.GetAllBelow<TutorialHook>(inactiveToo: true))
            if (IsTutorialState(hook.TutorialId)) hook.Activate(scene);
    }

    /// <summary>Releases all assets of tutorials, since their ids may refer to others in the new configuration.</summary>
    public void ConfigChanged()
    {
        foreach (var (id, request) in _requests.ToList()) Release(id, request);
    }

    protected override void OnCreated() => _liveTutorials = new("Live Tutorials", Object);

    /// <summary>
    /// Creates the request on first use and after a new configuration, which may no longer contain the id.
    /// </summary>
    private AssetRequest<ObjectTemplate>? Request(string id)
    {
        if (_requests.TryGetValue(id, out var request) || !ConfigManager.Data.Assets.TryGetValue(id, out var asset)) return request;
        return _requests[id] = BundleManager.Instance.GetAsset<ObjectTemplate>(asset.BundleId, asset.GetAssetPath(), asset.AssetType);
    }

    private void Release(string id, AssetRequest<ObjectTemplate> request)
    {
        _requests.Remove(id);
        request.Release(cachePromote: true);
    }
}
