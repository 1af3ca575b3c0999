using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a number, its format and the result.</summary>
public sealed class FormatSample : Component
{
    [Set] public required Label Code { get; set; }
    [Set] public required Label Result { get; set; }
    [Set] public required string Format { get; set; }
    [Set] public double Value { get; set; }

    protected override void OnCreated()
    {
        Code.Text = $"{Value.ToString(CultureInfo.CurrentCulture)}   {Format}";
        Result.Text = Util.Format(Format, Value);
    }
}
