using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a raid boss and how far the player has come with it.</summary>
public partial class RaidBossInstanceView : Component
{
    /// <summary>The objective that was reached last.</summary>
    public int CurrentObjectiveCurveIndex { get; protected set; }

    public virtual void Setup(RaidBoss raidBoss, AssetLoader loader, List<string>? templateIds) => Object.Get<TemplateAssetView>()?.Setup(loader, templateIds ?? []);
}
