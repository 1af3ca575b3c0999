using Vantorial.Engine;

namespace QV;

/// <summary>Formats variables with the game's number formats, and stores the text in another variable.</summary>
public sealed class FormatString : MachineAction
{
    /// <summary>The format, such as "{0:N0} of {1:N0}".</summary>
    [Set] public required string Format { get; set; }

    /// <summary>The names of the variables, in the order of the format's items.</summary>
    [Set] public string[] Variables { get; set; } = [];

    /// <summary>The variable that receives the text.</summary>
    [Set] public required string StoreResult { get; set; }

    protected override bool Enter()
    {
        try { Machine.Set(StoreResult, Util.Format(Format, [.. Variables.Select(Machine.GetMachineVar)])); }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Machine.World.Log.Error($"the machine on \"{Machine.Object.Path}\" can't write a text: {error.Message}");
        }
        return true;
    }
}
