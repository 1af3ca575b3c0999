namespace QV.Tests;

public sealed class CapitalsTests
{
    [Theory]
    [InlineData("Der Alte Großwurz", "DER ALTE GROSSWURZ")]
    [InlineData("Élodie", "ÉLODIE")]
    public void Capitals_have_no_sharp_s(string text, string capitals) => Assert.Equal(capitals, text.ToCapitals());
}
