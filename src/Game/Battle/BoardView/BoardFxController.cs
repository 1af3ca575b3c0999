using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays the effects of the board that belong to no single gem: dust, flights to the heroes, combo texts, callouts.</summary>
public sealed partial class BoardFxController : Component, IBoardFxController
{
    /// <summary>The duration of a puff of dust in seconds.</summary>
    private const float DustTime = 5;

    /// <summary>The minimum size of a puff in tiles.</summary>
    private const float SmallestPuff = 1.5f;

    private readonly BoardFxChevronRipple _ripple = new();
    private IGemBoardRenderer _gemBoard = new EmptyGemBoardRenderer();
    private Camera? _boardCamera, _boardOverlayCamera;
    private SceneObject? _boardDustTemplate;
    private EffectType _activeEffect;
    private Guid _activeEmitterEffectGuid;

    public enum EffectType { None, MatchRipple }

    public BattleAudio? BattleAudio { get; set; }

    public void Configure(IGemBoardRenderer gemBoard, SceneObject? dustTemplate, SceneObject? textTemplate, Camera? boardCamera, Camera? overlayCamera)
    {
        _gemBoard = gemBoard;
        _boardDustTemplate = dustTemplate;
        _boardCamera = boardCamera;
        _boardOverlayCamera = overlayCamera;
        if (textTemplate.Live() is not { } template) return;
        _bigComboText = BoardFxText.CreateText(template, Object);
        _comboTextProjectile = BoardFxText.CreateText(template, Object);
    }

    // --- Dust

    public void AddFxEmitter(IMatchInfo match)
    {
        if (match is { MatchType: MatchType.Group, MatchGroup: { } group })
        {
            AddFxEmitter(group.Size.X + 1, group.Size.Y + 1, group.Center);
            return;
        }
        foreach (var coord in match.InfoGetCoordinates()) AddFxEmitter(1, 1, new(coord.X, coord.Y, 0));
    }

    /// <param name="distX">The size in tiles. Matches that are wider than high get a horizontal puff.</param>
    /// <param name="boardPos">In tiles.</param>
    public void AddFxEmitter(float distX, float distY, Vector3 boardPos)
    {
        if (_boardDustTemplate.Live() is not { } template || _boardCamera.Live() is not { } camera) return;
        var isHorizontal = MathF.Max(SmallestPuff, distX) > MathF.Max(SmallestPuff, distY);
        var corner = _gemBoard.BoardCoordToWorld(new(0, 0));
        var (right, up) = (_gemBoard.BoardCoordToWorld(new(1, 0)) - corner, _gemBoard.BoardCoordToWorld(new(0, 1)) - corner);
        var dust = CreateDustFx(camera.Object, corner + right * boardPos.X + up * boardPos.Y, template);
        dust.Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, isHorizontal ? 0 : -MathF.PI / 2);
    }

    public SceneObject CreateDustFx(SceneObject container, Vector3 pos, SceneObject template)
    {
        var dust = template.Get<PoolableObject>() is { Pool: not null } poolable ? poolable.GetInstance() : template.Copy(container);
        dust.Active = true;
        dust.SetParent(container);
        dust.Transform.Position = GetFxPos(pos, template.Transform.LocalPosition.Z);
        StartRoutine(StopDust(DustTime, dust));
        return dust;
    }

    /// <summary>Returns the position at a depth that covers a point of the board on the screen. At depth 0, the point itself.</summary>
    public Vector3 GetFxPos(Vector3 worldPos, float z) => z != 0 && _boardCamera.Live() is { } camera
        ? camera.ScreenToWorld(camera.WorldToScreen(worldPos) with { Z = z })
        : worldPos;

    public IEnumerator StopDust(float delay, SceneObject dust)
    {
        yield return Wait.Seconds(delay);
        PoolableObject.Release(dust);
    }

    // --- Ripples

    public IEnumerator BeginMatchRipples()
    {
        if (_activeEffect != EffectType.None) yield break;
        _activeEffect = EffectType.MatchRipple;
        _ripple.AnimHandle = _activeEmitterEffectGuid = Guid.NewGuid();
        _ripple.BeginUpdate();
        while (_activeEmitterEffectGuid == _ripple.AnimHandle)
        {
            _ripple.UpdateProgress((float)Clock.Time);
            yield return null;
        }
    }

    public void AddMatchRipple(Vector3 position, Vector3 direction, float width, BoardFxDust? dust = null)
    {
        if (_activeEffect == EffectType.MatchRipple) _ripple.AddEmitter(position, direction, width, (float)Clock.Time, dust);
    }

    public IEnumerator WaitForMatchRipplesCompletion(bool end)
    {
        if (_activeEffect == EffectType.MatchRipple)
        {
            if (_ripple.AnimHandle != _activeEmitterEffectGuid) _ripple.EndUpdate();
            while (_ripple.GetNumActiveEmitters() > 0) yield return null;
        }
        if (end) EndMatchRipples();
    }

    public void EndMatchRipples()
    {
        if (_activeEffect != EffectType.MatchRipple) return;
        _ripple.EndUpdate();
        CancelEmitterEffect();
        _activeEffect = EffectType.None;
    }

    public void FinalizeMatchRipples() => _ripple.ClearAllDustEmitters();

    public void CancelEmitterEffect() => _activeEmitterEffectGuid = Guid.NewGuid();

    // --- Conversions

    /// <summary>Converts a vector on the screen to the world, at a distance from the camera.</summary>
    public static Vector3 ScreenVecToWorldVec(Camera camera, Vector3 vector, float camDist) =>
        camera.ScreenToWorld(new Vector3(0, 0, camDist) + vector) - camera.ScreenToWorld(new(0, 0, camDist));

    /// <summary>Converts a vector at a depth of the world to the screen.</summary>
    public static Vector3 WorldVecToScreenVec(Camera camera, Vector3 vector, float worldZ) =>
        camera.WorldToScreen(new Vector3(0, 0, worldZ) + vector) - camera.WorldToScreen(new(0, 0, worldZ));

    /// <summary>Sorts gems by affinity.</summary>
    public static int CompareTileAffinity(BoardGem a, BoardGem b) => a.Affinity.CompareTo(b.Affinity);

    protected override void OnDestroyed()
    {
        foreach (var text in new[] { _bigComboText, _comboTextProjectile })
            if (text.IsAlive()) text.Object.Destroy();
        if (_comboTextBackground.IsAlive()) _comboTextBackground.Destroy();
    }
}
