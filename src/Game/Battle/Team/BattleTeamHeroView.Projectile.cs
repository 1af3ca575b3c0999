using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The shot that flies from the card to an enemy. The machines of attack effects call it by name.</summary>
public partial class BattleTeamHeroView
{
    /// <summary>The timeout of a shot in seconds.</summary>
    private const float LongestShot = 1;

    /// <summary>Replaces the row's shot, for the attacks of other players.</summary>
    private GemType? _attackType;

    public void BoostAttackType(GemType? gemType) => _attackType = gemType;

    public void ResetAttackType() => _attackType = null;

    /// <summary>Fires a shot. Ends when it hits, and plays the enemy's reaction.</summary>
    /// <param name="enemy">The object of its view.</param>
    public IEnumerator RenderBasicAttack(SceneObject? enemy)
    {
        if (enemy.Live()?.Get<BattleEnemyView>() is not { } target || BattleView.Live() is not { } stage)
        {
            World.Log.Warning("Attack target view was destroyed.");
            yield break;
        }
        PulseCard(0.1f, 1.2f, 0.5f);
        if ((TemplateOf(_attackType) ?? Row.Live()?.ProjectileAttackTemplateForAffinity(Hero.AttackAffinity)) is not { } template) yield break;

        // Use the page over the stage, since the stage's camera doesn't cover the cards. Numbers stay on top.
        var page = stage.HudView.Numbers;
        var shot = template.Make(page);
        shot.SiblingIndex = 0;
        var projectile = shot.Need<ProjectileAttack>();
        var start = Row.Live()?.TeamCamera.WorldToScreen(Transform.Position) ?? default;
        var end = stage.BattleCamera.WorldToScreen(target.GetHitTargetWorld());
        projectile.Configure(OnPage(page, start), OnPage(page, end), LongestShot, () => target.Live()?.GetHit());
        yield return projectile.PlayAnimation();
    }

    internal static ObjectTemplate? TemplateOf(GemType? gemType) =>
        gemType?.AttackVFX?.Asset is { } asset ? BattleController.Instance.Live()?.Scene?.GetFromPreloadCache<ObjectTemplate>(asset.GetAssetPath()) : null;

    private static Vector3 OnPage(SceneObject page, Vector3 screen) =>
        page.World.Renderer.TryToLocal(page.Rect, screen.XY(), out var local) ? page.Transform.ToWorld(new(local, 0)) : page.Transform.Position;
}
