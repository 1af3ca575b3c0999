using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Sets and reads the variables of state machines from code.</summary>
public static partial class MethodExtensions
{
    /// <summary>
    /// Chooses the type of the variable by the value. Localised texts are stored in the current language.
    /// </summary>
    public static void SetMachineVar(this Machine machine, string varName, object o)
    {
        ArgumentNullException.ThrowIfNull(o);
        switch (o)
        {
            case SceneObject value: machine.Set(varName, value); break;
            case bool value: machine.Set(varName, value); break;
            case float value: machine.Set(varName, value); break;
            case int value: machine.Set(varName, value); break;
            case double value: machine.Set(varName, (float)value); break;
            case long value: machine.Set(varName, unchecked((int)value)); break;
            case Vector3 value: machine.Set(varName, value); break;
            case Color value: machine.Set(varName, value); break;
            case string value: machine.Set(varName, value); break;
            case LocalizedString value: machine.Set(varName, value.LocalizedValue); break;
            default: throw new NotImplementedException($"machines take no {o.GetType().Name} from code");
        }
    }

    /// <summary>No-op unless both machines have the variable.</summary>
    public static void CopyMachineVar(this Machine machine, Machine other, string varName)
    {
        if (machine.Find(varName) is not { } to || other.Find(varName) is not { } from) return;
        if (from.Kind != to.Kind)
            machine.World.Log.Error($"Type mismatch attempting to copy variable {varName} from {other.Object} to {machine}");
        else if (from.Kind is not (VariableKind.Array or VariableKind.Enumeration)) to.Boxed = from.Boxed;
    }

    public static object? GetMachineVar(this Machine machine, string varName) =>
        machine.Find(varName) is { Kind: not (VariableKind.Array or VariableKind.Enumeration) } found ? found.Boxed : null;

    /// <summary>Returns the machine's variable itself, so that changes are visible on both sides.</summary>
    /// <returns>Always true: a missing variable is created.</returns>
    public static bool BindMachineVar<T>(this Machine machine, ref MachineVariable<T>? v, string key)
    {
        v = machine.Get<T>(key);
        return true;
    }
}
