using Vantorial.Engine;

namespace QV;

/// <summary>Lays out the messages of a chat.</summary>
public static class ChatTable
{
    public const float TopMargin = 12;

    /// <summary>Few messages stand at the bottom, beside the input.</summary>
    public static void ReloadMessages(this TableRect table)
    {
        table.TopMargin = TopMargin;
        table.ReloadData();
        if (table.NeededHeight >= table.Rect.Height) return;
        table.TopMargin += table.Rect.Height - table.NeededHeight;
        table.ReloadData();
    }
}
