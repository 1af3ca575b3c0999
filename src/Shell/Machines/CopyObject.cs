using Vantorial.Engine;

namespace QV;

/// <summary>Clones an object, active or not, and activates the clone at another place.</summary>
public sealed class CopyObject : MachineAction
{
    [Set] public required Target Object { get; set; }
    [Set] public Target Below { get; set; }

    /// <summary>The variable that receives the clone.</summary>
    [Set] public required string Into { get; set; }

    protected override bool Enter()
    {
        if (!Below.IsThere(Machine)) return true;
        var copy = Object.Of(Machine).Copy(Below.Of(Machine));
        Util.ModifyRecursively(copy, part => part.Layer = copy.Parent!.Layer);
        copy.Active = true;
        Machine.Set(Into, copy);
        return true;
    }
}
