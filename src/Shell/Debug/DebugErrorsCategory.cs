using QV.Protocol.Debug;

namespace QV;

/// <summary>Makes the server answer with an error.</summary>
public sealed class DebugErrorsCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Errors;

    protected override void SetupLayout()
    {
        AddCategoryButton("Simulate errors");
        foreach (var error in Enum.GetValues<ErrorType>())
            AddButton(error == ErrorType.Unknown ? "Generic error" : $"{error}", () => new SimulateErrorRequest(error));
    }
}
