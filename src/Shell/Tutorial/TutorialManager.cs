using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The lessons that the player is in. The server leads from one to the next; here they bring their objects onto the screens
/// for which these are made, and tell screens what to point at.
/// </summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    /// <summary>By the id of the asset: lessons may share one.</summary>
    private readonly Dictionary<string, AssetRequest<ObjectTemplate>> _requests = [];

    private SceneObject _liveTutorials = null!;

    /// <summary>Without the hidden ones, the most important first.</summary>
    public List<TutorialState> States { get; set; } = [];

    public bool IsTutorialState(params ReadOnlySpan<string> ids)
    {
        foreach (var state in States)
            if (ids.Contains(state.TutorialId)) return true;
        return false;
    }

    /// <summary>Until the next screen: then the server's word counts again.</summary>
    public void KillTutorialStates(params string[] ids) => States.RemoveAll(state => ids.Contains(state.TutorialId));

    /// <summary>Tells the server what the player has seen, which leads the lessons on. Whether it gets there is not worth a word.</summary>
    public static ThriftServer.Response<ShownHintResponse> ReportHint(string hintId) => ThriftServer.Instance.Send(new ShownHintRequest(hintId), muteError: true);

    /// <summary>With every screen, before it is given its model. What the lessons bring stays hidden until <see cref="ActivateInstances"/>.</summary>
    public IEnumerator SetupScene()
    {
        if (StartupManager.Instance.SafeMode || ProfileManager.Player is not { } player) yield break;
        foreach (var former in _liveTutorials.Children.ToArray()) former.Destroy();
        var states = States = [.. player.Tutorials.Where(state => state.Priority != TutorialPriority.Hidden).OrderBy(state => state.Priority)];
        var assets = states.Select(state => state.AssetId).Where(ConfigManager.Data.Assets.ContainsKey).Distinct().ToList();
        foreach (var (id, request) in _requests.Where(entry => !assets.Contains(entry.Key)).ToList()) Release(id, request);
        while (states == States && assets.ConvertAll(Request).Exists(static request => request is { Done: false })) yield return null;
        // Somebody else has begun anew meanwhile.
        if (states != States) yield break;
        foreach (var id in assets) Request(id)?.Asset?.Make(_liveTutorials);
    }

    /// <summary>Once the present screen can be touched.</summary>
    public void ActivateInstances()
    {
        var scene = SceneManager.Instance.PeekScene()?.Model.Scene ?? Scene.Unknown;
        foreach (var hook in _liveTutorials.GetAllBelow<TutorialHook>(inactiveToo: true))
            if (IsTutorialState(hook.TutorialId)) hook.Activate(scene);
    }

    /// <summary>The same ids may name other assets now.</summary>
    public void ConfigChanged()
    {
        foreach (var (id, request) in _requests.ToList()) Release(id, request);
    }

    protected override void OnCreated() => _liveTutorials = new("Live Tutorials", Object);

    /// <summary>Made when it is first asked for, and again after a new configuration, which may not know the id any more.</summary>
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
