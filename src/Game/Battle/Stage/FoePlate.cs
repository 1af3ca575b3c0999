using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells below a foe what it is, how it is, and in how many turns it strikes.</summary>
public sealed class FoePlate : Component
{
    /// <summary>Seconds for which the health just lost stays in sight, and in which it goes.</summary>
    private const float LossStays = 0.4f, LossGoes = 0.25f;

    private Tween? _loss;

    [Set] public required Image Affinity { get; init; }
    [Set] public required HudBar Health { get; init; }

    /// <summary>Lies below the health, and follows it.</summary>
    [Set] public required HudBar Loss { get; init; }

    [Set] public required Label Turns { get; init; }

    /// <summary>Behind the turns: one picture while there is time, and one for the last turn.</summary>
    [Set] public required Image Pennant { get; init; }
    [Set] public required Picture Calm { get; init; }
    [Set] public required Picture Alarm { get; init; }

    public void Show(Affinity affinity, int turns)
    {
        Affinity.Picture = World.Service<Assets>().Get<Picture>(affinity.IconAsset!.GetAssetPath());
        ShowTurns(turns);
    }

    /// <param name="part">From 0 to 1.</param>
    public void ShowHealth(float part)
    {
        Health.SetProgress(part);
        _loss?.Cancel();
        _loss = this.Count(Loss.Progress, part, LossGoes, Loss.SetProgress, Ease.InOut, delay: LossStays);
    }

    public void ShowTurns(int turns)
    {
        Turns.Text = Util.Format("{0}", turns);
        Pennant.Picture = turns > 1 ? Calm : Alarm;
        Pennant.Transform.LocalScale = new(1.25f);
        Pennant.Transform.ScaleTo(1, 0.25f, Ease.BackOut);
    }
}
