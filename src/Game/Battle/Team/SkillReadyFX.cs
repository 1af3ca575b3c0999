using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Raises a card and makes it glow while its skill is charged.</summary>
public sealed class SkillReadyFX : Component
{
    private const float RiseTime = 0.2f, FallTime = 0.15f;

    private bool _isCharged;
    private float _shown;
    private Tween? _change;
    private BattleTeamHeroView? _heroView;

    /// <summary>The sparks, by affinity.</summary>
    [Set] public List<ReadyMaterial> Materials { get; init; } = [];

    /// <summary>Shown together with the sparks.</summary>
    [Set] public required Group[] Glows { get; init; }

    /// <summary>Plays when the skill becomes ready.</summary>
    [Set] public SoundClip? Sound { get; init; }

    /// <summary>The units by which the card rises.</summary>
    [Set] public float Rise { get; init; } = 5;

    /// <summary>Sets up the effect in the colour of the hero.</summary>
    public void Setup(BattleTeamHeroView heroView)
    {
        _heroView = heroView;
        if (Materials.Find(material => material.Affinity == heroView.Affinity) is { } match) Object.Need<ParticleSystem>().Picture = match.Material;
        (_isCharged, Object.Need<ParticleSystem>().Emits) = (false, false);
        _change?.Cancel();
        Show(0);
    }

    public void SetIsCharge(bool isCharged)
    {
        if (isCharged == _isCharged) return;
        _isCharged = isCharged;
        Object.Need<ParticleSystem>().Emits = isCharged;
        if (isCharged && Sound is not null) AudioManager.Instance.PlayOneShot(Sound, solo: RiseTime);
        _change?.Cancel();
        _change = isCharged ? this.Count(_shown, 1, RiseTime, Show, Ease.BackOut) : this.Count(_shown, 0, FallTime, Show, Ease.In);
    }

    /// <param name="part">The progress; slightly above 1 while the card overshoots.</param>
    private void Show(float part)
    {
        _shown = part;
        foreach (var glow in Glows) glow.Opacity = part;
        if (_heroView.IsAlive()) _heroView.Lift = part * Rise;
    }

    [Owned]
    public sealed class ReadyMaterial
    {
        [Set] public required AffinityID Affinity { get; init; }
        [Set] public required Picture Material { get; init; }
    }
}
