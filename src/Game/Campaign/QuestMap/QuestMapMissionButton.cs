using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A mission on the map: its affinity, its cost and the player's stars.</summary>
public sealed class QuestMapMissionButton : PoolableObject
{
    /// <summary>The duration in seconds of the fading glow, and of the cost's appearance after it.</summary>
    private const float UnlockAnimationDuration = 1.25f, MiscInfoReveal = 0.2f;

    /// <summary>The colour of stars that the player hasn't won.</summary>
    private static readonly Color Missing = new(0.25f, 0.3f, 0.35f);

    private Picture? _lockedSprite, _glowSprite;
    private bool _unlocked;

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required Image AffinityImage { get; init; }
    [Set] public required Image AffinityGlow { get; init; }
    [Set] public required LayoutRect StarsLayout { get; init; }
    [Set] public required List<Image> AchievementStars { get; init; }
    [Set] public required Image StaminaImage { get; init; }
    [Set] public required Label StaminaAmount { get; init; }

    /// <summary>Called with the id of the mission.</summary>
    public event Action<string>? MissionPressed;

    public string MissionId { get; private set; } = "";

    /// <summary>Whether the pictures are loaded too.</summary>
    public bool IsDone => !_unlocked || StaminaImage.Picture is not null;

    public void SetupWithMission(Mission mission, Picture? affinitySprite, Picture? affinityGlowSprite, Picture lockedSprite, bool unlocked)
    {
        MissionId = mission.MissionId;
        _unlocked = unlocked;
        _lockedSprite = lockedSprite;
        _glowSprite = affinityGlowSprite;
        AffinityImage.Picture = affinitySprite;
        AffinityImage.Object.Active = unlocked && affinitySprite is not null;
        AffinityGlow.Picture = unlocked ? affinityGlowSprite : lockedSprite;
        AffinityGlow.Object.Active = false;
        Button.Enabled = unlocked;
        Button.Setup(OnButtonPressed);
        ShowHud(unlocked);
        if (!unlocked) return;

        var stars = mission.StarCount(ProfileManager.Player);
        foreach (var (i, star) in AchievementStars.Index()) star.Color = i < stars ? Color.White : Missing;
        StaminaAmount.Text = Util.Format("x{0}", mission.CurrencyCost);
        StaminaImage.Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Currencies.GetValueOrDefault(mission.CurrencyId)?.Asset);
    }

    /// <summary>Moves stars and cost to a layer above all buttons of the map.</summary>
    public void LiftDecorations(SceneObject layer)
    {
        foreach (var part in new[] { StarsLayout.Object, StaminaImage.Object, StaminaAmount.Object }) part.SetParent(layer, keepPlace: true);
    }

    /// <summary>Makes an open mission look locked until its animation starts.</summary>
    public void PrepareUnlockAnimation()
    {
        if (!_unlocked) return;
        AffinityGlow.Picture = _lockedSprite;
        AffinityGlow.Color = Color.White;
        AffinityGlow.Object.Active = true;
        AffinityImage.Object.Active = false;
        ShowHud(false);
    }

    public IEnumerator StartUnlockAnimation()
    {
        if (!_unlocked) yield break;
        AffinityGlow.Picture = _glowSprite;
        AffinityGlow.Object.Active = AffinityImage.Object.Active = true;
        yield return AffinityGlow.FadeTo(0, UnlockAnimationDuration);
        AffinityGlow.Object.Active = false;
        ShowHud(true);
        foreach (var part in new Drawable[] { StaminaImage, StaminaAmount })
        {
            part.Color = part.Color.WithAlpha(0);
            part.FadeTo(1, MiscInfoReveal);
        }
    }

    public override void ResetForPool()
    {
        foreach (var part in new[] { StarsLayout.Object, StaminaImage.Object, StaminaAmount.Object }) part.SetParent(Object, keepPlace: true);
        ShowHud(false);
        Button.Reset();
        MissionPressed = null;
    }

    protected override void OnEnabled() => ShowHud(_unlocked);

    protected override void OnDisabled() => ShowHud(false);

    private void ShowHud(bool isShown)
    {
        foreach (var part in new[] { StarsLayout.Object, StaminaImage.Object, StaminaAmount.Object })
            if (part.IsAlive()) part.Active = isShown;
    }

    private void OnButtonPressed(object? param) => MissionPressed?.Invoke(MissionId);
}
