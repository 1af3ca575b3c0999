using Vantorial.Engine;

namespace QV;

/// <summary>A guild mate with the number of gifts that will be sent to them.</summary>
public sealed class GuildGiftRecipientCellView : PoolableObject
{
    [Set] public required SocialBasicInfoView Member { get; init; }
    [Set] public required Label CountText { get; init; }

    /// <summary>Shown around a member who gets some.</summary>
    [Set] public required SceneObject SelectedFrame { get; init; }

    [Set] public required DarkenButton MinusButton { get; init; }
    [Set] public required DarkenButton PlusButton { get; init; }

    /// <summary>The whole row adds gifts, too.</summary>
    [Set] public required DarkenButton CellButton { get; init; }

    public void Setup(Action add, Action remove)
    {
        PlusButton.Setup(_ => add());
        CellButton.Setup(_ => add());
        MinusButton.Setup(_ => remove());
    }

    public void SetCount(int count)
    {
        CountText.Text = Util.Format("{0}", count);
        CountText.Object.Active = MinusButton.Object.Active = SelectedFrame.Active = count > 0;
    }
}
