using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Animates the number over the card, and the card itself.</summary>
public partial class BattleTeamHeroView
{
    private Vector3 _gameObjectSize = Vector3.One;
    private double _displayNumber;

    public delegate string NumberFormatter(double number);

    /// <param name="complete">From 0 to 1, of both halves of the pulse together.</param>
    public delegate void PulseViewProgress(SceneObject view, float complete);

    /// <summary>Counts the number up while card and number grow.</summary>
    /// <param name="hide">Shows the final number from the beginning, and fades it in and out.</param>
    /// <param name="fade">The maximum opacity of the number.</param>
    public IEnumerator DisplayNumberChange(double newValue, NumberFormatter formatter, float uptime, float downtime, bool hide, float fade)
    {
        if (!DisplayText.IsAlive() || _displayNumber == newValue) yield break;
        var (begin, change) = (_displayNumber, newValue - _displayNumber);
        _displayNumber = newValue;
        PulseCard(uptime, 1.1f, downtime);
        var peak = uptime / (uptime + downtime);
        yield return PulseView(DisplayText.Object, Vector3.One, uptime, 1.1f, downtime, (_, complete) =>
        {
            SetFadeTextObject(!hide ? fade : fade * (complete <= peak ? complete / peak : 1 - (complete - peak) / (1 - peak)));
            SetText(formatter(hide ? _displayNumber : begin + change * complete));
        });
    }

    /// <summary>Counts the number up to the damage, before the attack starts.</summary>
    public IEnumerator PreAttackWarmUp(GamerAttackData data)
    {
        BattleAudio.Play(BoardSoundEffects.CardFlyingStart);
        PulseCard(0.1f, 1.2f, 0.5f);
        if (!DisplayText.IsAlive()) yield break;
        var from = Hero.GetBaseTurnAttackPoints();
        var change = data.FlyoffPoints - from;
        SetFadeTextObject(1);
        yield return PulseView(
            DisplayText.Object, Vector3.One, 0.1f, 2, 0.5f, (_, complete) => SetText(FormatPoints(from + change * complete, data.Affinity, data.Affinity)));
    }

    /// <summary>Enlarges the card and an announcement over it briefly.</summary>
    public IEnumerator AnnounceBounce(SceneObject announceInst)
    {
        this.StartRoutineFastNull(PulseView(announceInst, _gameObjectSize, 0.1f, 1.2f, 0.3f));
        if (CardObject.IsAlive()) yield return PulseView(CardObject, _gameObjectSize, 0.1f, 1.2f, 0.3f);
    }

    public void ResetForNewTurn()
    {
        _displayNumber = 0;
        FadeoutDisplayTextObj(0);
    }

    /// <param name="delay">In seconds.</param>
    public void FadeoutDisplayTextObj(float delay) => SendToDisplayText("delay", delay, "FadeOut");

    public void SetFadeTextObject(float fade) => SendToDisplayText("fade", fade, "SetProgress");

    /// <summary>Formats a number for cards.</summary>
    public static string FormatPoints(double points, AffinityID source, AffinityID target)
    {
        const string Card = "Card";
        var rounded = Math.Round(points);
        var format = ConfigManager.Data.GetFlyoffFormat(Card, rounded, source, target, isBlocked: false, isEvaded: false, isDefended: false)!;
        return format.Format(rounded, source, "");
    }

    /// <summary>Scales an object up and back.</summary>
    /// <param name="size">The normal size.</param>
    public static IEnumerator PulseView(SceneObject view, Vector3 size, float rise, float factor, float fall, PulseViewProgress? progress = null)
    {
        var (clock, total) = (view.World.Clock, rise + fall);
        var start = clock.Time;
        var (from, peak) = (view.Transform.LocalScale, size * factor);
        while (view.IsAlive() && clock.Time - start < rise)
        {
            Show(from, peak, PennerEasingFunctions.CubicEaseOut((float)(clock.Time - start) / rise, 0, 1, 1));
            yield return null;
        }
        while (view.IsAlive() && clock.Time - start < total)
        {
            Show(peak, size, PennerEasingFunctions.CubicEaseInOut((float)(clock.Time - start - rise) / fall, 0, 1, 1));
            yield return null;
        }
        if (!view.IsAlive()) yield break;
        view.Transform.LocalScale = size;
        progress?.Invoke(view, 1);

        void Show(Vector3 low, Vector3 high, float part)
        {
            view.Transform.LocalScale = Vector3.Lerp(low, high, part);
            progress?.Invoke(view, (float)(clock.Time - start) / total);
        }
    }

    private void PulseCard(float rise, float factor, float fall)
    {
        if (CardObject.IsAlive()) this.StartRoutineFastNull(PulseView(CardObject, _gameObjectSize, rise, factor, fall));
    }

    private void SetText(string text)
    {
        if (DisplayText.IsAlive()) DisplayText.Text = text;
    }

    private void SendToDisplayText(string variable, float value, string eventName)
    {
        if (!DisplayText.IsAlive()) return;
        foreach (var machine in DisplayText.Object.GetAllBelow<Machine>())
        {
            machine.SetMachineVar(variable, value);
            machine.Send(eventName);
        }
    }
}
