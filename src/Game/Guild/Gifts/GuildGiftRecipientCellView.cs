using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A guild mate with the number of gifts that will be sent to them.</summary>
public sealed class GuildGiftRecipientCellView : PoolableObject
{
    private const float RollSeconds = 0.2f, Jump = 1.2f;

    [Set] public required SocialBasicInfoView Member { get; init; }
    [Set] public required Label CountText { get; init; }

    /// <summary>Shown around a member who gets some.</summary>
    [Set] public required SceneObject SelectedFrame { get; init; }

    [Set] public required DarkenButton MinusButton { get; init; }
    [Set] public required DarkenButton PlusButton { get; init; }

    /// <summary>The whole row adds gifts, too.</summary>
    [Set] public required DarkenButton CellButton { get; init; }

    public int Count { get; private set; }

    public void Setup(Action add, Action remove)
    {
        PlusButton.Setup(_ => add());
        CellButton.Setup(_ => add());
        MinusButton.Setup(_ => remove());
    }

    /// <param name="rolls">Whether the number runs to the new one.</param>
    public void SetCount(int count, bool rolls)
    {
        var before = Count;
        Count = count;
        CountText.Object.Active = MinusButton.Object.Active = SelectedFrame.Active = count > 0;
        if (rolls && count == before) return;
        CountText.Object.CancelTweens();
        CountText.Transform.LocalScale = Vector3.One;
        if (rolls)
        {
            CountText.Transform.LocalScale = new(Jump);
            CountText.Transform.ScaleTo(1, RollSeconds);
            CountText.Count(0, 1, RollSeconds, part => Write((int)Math.Round(before + (count - before) * (double)part)));
        }
        else Write(count);
    }

    private void Write(int count) => CountText.Text = Util.Format("{0}", count);
}
