/*
 * Pins down the number formats of Util.Format, which add abbreviations, scaling and plural forms
 * to the usual .NET ones. Most tests are tables of a format, a value and the expected text.
 * Separators and plural rules come from the current culture, so the constructor sets it to en-US
 * before each test and the culture tests then replace it. The same formats must also work through
 * string.Format with Util.F or PluralForms as the provider. Roman numerals and byte sizes, which
 * have their own methods, are covered at the end.
 */
using System.Globalization;
using QV.Config;

namespace QV.Tests.Core;

public sealed class FormatTests
{
    public FormatTests() => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");

    /// <summary>
    /// Digits are cut off, so 999,999 is "999.9k" and never "1m". A small k keeps thousands as the
    /// largest unit, giving "5,000k", but with a capital K five million still becomes "5m". Below
    /// zero the thousands start earlier: -999.5 becomes "-0.9k", while 999.99 stays without a unit.
    /// </summary>
    [Theory]
    [InlineData("{0:+}", 999, "999")]
    [InlineData("{0:+}", 999.99, "999.9")]
    [InlineData("{0:+}", 999.95, "999.9")]
    [InlineData("{0:+}", 1234.5, "1.2k")]
    [InlineData("{0:+}", 999_999, "999.9k")]
    [InlineData("{0:+}", 1_000_000, "1m")]
    [InlineData("{0:+}", -1500, "-1.5k")]
    [InlineData("{0:+}", -999.5, "-0.9k")]
    [InlineData("{0:+}", 2_500_000_000L, "2.5b")]
    [InlineData("{0:+k}", 5_000_000, "5,000k")]
    [InlineData("{0:+K}", 5_000_000, "5m")]
    [InlineData("{0:+#,##0.00}", 1500, "1.50k")]
    [InlineData("{0:+#,##0.00}", 1150, "1.15k")]
    [InlineData("{0:+#,##0}", 1999, "1k")]
    [InlineData("{0:+M#,###.##}%", 12345.678, "12.34k%")]
    public void Abbreviated_numbers_are_truncated_not_rounded(string format, object value, string text) =>
        Assert.Equal(text, Util.Format(format, value));

    /// <summary>
    /// A string array is passed as the list of arguments and not as one value, so {1} reaches the
    /// second name.
    /// </summary>
    [Fact]
    public void An_array_holds_the_values_of_all_items()
    {
        string[] names = ["Tansy", "Marlow"];
        Assert.Equal("Tansy and Marlow", Util.Format("{0} and {1}", names));
    }

    /// <summary>
    /// Rounding follows the decimal digits a reader sees: 2.675 gives 2.68, although the stored
    /// double is slightly smaller. A value that rounds to zero loses its minus sign and uses the
    /// section for zero, so -0.4 gives "none". A number after "&gt;" shifts the decimal point:
    /// "&gt;3" turns 12,345 into 12.3. Text after the percent sign is dropped, D2 rounds 2.5 to the
    /// even 2, and null becomes empty text.
    /// </summary>
    [Theory]
    [InlineData("{0}", 0.1 + 0.2, "0.3")]
    [InlineData("{0}", 1234.5, "1234.5")]
    [InlineData("{0}", 1e15, "1E+15")]
    [InlineData("{0}", 0.1f, "0.1")]
    [InlineData("{0:F2}", 2.675, "2.68")]
    [InlineData("{0:F2}", -0.004, "0.00")]
    [InlineData("{0:0.#}", -0.04, "0")]
    [InlineData("{0:0;minus}", -5, "minus")]
    [InlineData("{0:0;minus}", -0.4, "0")]
    [InlineData("{0:0;(0);none}", -0.4, "none")]
    [InlineData("{0:N0}", 1234567, "1,234,567")]
    [InlineData("{0:N0}", -1234567, "-1,234,567")]
    [InlineData("{0:N0}", 1_000_010L, "1,000,010")]
    [InlineData("{0}", 999.9999999999994, "999.999999999999")]
    [InlineData("{0:N0}", 0.5, "1")]
    [InlineData("{0:D2}", 5, "05")]
    [InlineData("{0:D2}", 2.5, "02")]
    [InlineData("{0:x2}", 255, "ff")]
    [InlineData("{0:X}", -1, "FFFFFFFFFFFFFFFF")]
    [InlineData("{0:E2}", 12345, "1.23E+004")]
    [InlineData("{0:%}", 0.5, "50%")]
    [InlineData("{0:% of all}", 0.1234, "12.34%")]
    [InlineData("{0:>3}", 12_345, "12.3")]
    [InlineData("{0:>6F2}", 2_500_000, "2.50")]
    [InlineData("{0:F0}", 1e30, "1000000000000000000000000000000")]
    [InlineData("{0:F3}", 1e-30, "0.000")]
    [InlineData("{0:G3}", 2.675, "2.68")]
    [InlineData("{0}", 1.5e-30, "1.5E-30")]
    [InlineData("{0:G17}", 0.1, "0.10000000000000001")]
    [InlineData("{0:%}", double.NaN, "NaN%")]
    [InlineData("{0:>3}", double.NaN, "NaN")]
    [InlineData("{0:>29}", 2e30, "20")]
    [InlineData("{{{0,4}|{0,-4}|}}", 7, "{   7|7   |}")]
    [InlineData("a{0}b", null, "ab")]
    public void Numbers_are_formatted_for_readers(string format, object? value, string text) =>
        Assert.Equal(text, Util.Format(format, value));

    /// <summary>
    /// A null message means that only the exception type is checked, which covers the malformed
    /// placeholders and the missing argument. A plural form needs a number, so the text "five" is
    /// refused even though the format is well formed.
    /// </summary>
    [Theory]
    [InlineData("{0:#,##0}", 5, "The format of '#,##0' is invalid.")]
    [InlineData("{0:3}", 5, "The format of '3' is invalid.")]
    [InlineData("{0:R}", 5, "The format of 'R' is invalid.")]
    [InlineData("{0:plural(gem)}", 5, "'plural(gem)' isn't of the form 'plural(one/many)'.")]
    [InlineData("{0:plural(gem/gems)}", "five", "The format of 'plural(gem/gems)' is invalid.")]
    [InlineData("{1}", 5, null)]
    [InlineData("{0", 5, null)]
    [InlineData("0}", 5, null)]
    [InlineData("{x}", 5, null)]
    [InlineData("{0,999999999}", 5, null)]
    public void An_invalid_format_throws(string format, object value, string? message)
    {
        var error = Assert.Throws<FormatException>(() => Util.Format(format, value));
        if (message is not null) Assert.Equal(message, error.Message);
    }

    /// <summary>
    /// 1e19 is above the largest long, about 9.22e18.
    /// </summary>
    [Fact]
    public void A_number_too_large_to_abbreviate_throws_an_overflow() => Assert.Throws<OverflowException>(() => Util.Format("{0:+}", 1e19));

    [Fact]
    public void Typed_and_boxed_values_are_formatted_alike()
    {
        // These calls pass an int, a double and a decimal with their static types, unlike the
        // tables above, whose values arrive boxed as objects.
        Assert.Equal("1,234 2.7 3", Util.Format("{0:N0}", 1234) + Util.Format(" {0:0.0}", 2.675) + Util.Format(" {0}", 3m));
        Assert.Equal("2026 Monday", Util.Format("{0:yyyy} {1}", new DateTime(2026, 1, 5), DayOfWeek.Monday));
        Assert.Equal("1.5k", string.Format(Util.F, "{0:+}", 1500));
    }

    /// <summary>
    /// Both the grouping and the decimal sign must follow the culture: Hindi groups by two digits
    /// above the thousands, and German writes 1,5k.
    /// </summary>
    [Theory]
    [InlineData("de-DE", "1.234.567 1,5k")]
    [InlineData("hi-IN", "12,34,567 1.5k")]
    public void Digits_are_grouped_as_the_culture_does(string culture, string text)
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(culture);
        Assert.Equal(text, $"{Util.Format("{0:N0}", 1234567)} {Util.Format("{0:+}", 1500)}");
    }

    /// <summary>
    /// French uses the singular for 0 and 1.5, and the plural from 2 on; English and German use the
    /// plural for 0. The choice therefore can't be a plain comparison with 1.
    /// </summary>
    [Theory]
    [InlineData("en-US", 0, "0 gems")]
    [InlineData("en-US", 1, "1 gem")]
    [InlineData("en-US", 1.5, "1.5 gems")]
    [InlineData("de-DE", 0, "0 gems")]
    [InlineData("fr-FR", 0, "0 gem")]
    [InlineData("fr-FR", 1.5, "1,5 gem")]
    [InlineData("fr-FR", 2, "2 gems")]
    public void Words_take_the_form_that_the_language_uses_with_the_number(string culture, double count, string text)
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(culture);
        Assert.Equal(text, Util.Format("{0} {0:plural(gem/gems)}", count));
        Assert.Equal(text, string.Format(new PluralForms(CultureInfo.CurrentCulture), "{0} {0:plural(gem/gems)}", count));
    }

    /// <summary>
    /// Only 1 to 3999 can be written; numbers outside give "Nulla", as zero does.
    /// </summary>
    [Theory]
    [InlineData(0, "Nulla")]
    [InlineData(1994, "MCMXCIV")]
    [InlineData(3999, "MMMCMXCIX")]
    [InlineData(4000, "Nulla")]
    public void Roman_numerals_end_with_their_letters(int number, string text) => Assert.Equal(text, Util.ArabicToRoman(number));

    /// <summary>
    /// Units are steps of 1024 and digits are cut off: the largest long is one byte short of 8 EB
    /// and shows as 7.999.
    /// </summary>
    [Theory]
    [InlineData(512, "512 B")]
    [InlineData(1536, "1.5 KB")]
    [InlineData(-2048, "-2 KB")]
    [InlineData(1 << 20, "1 MB")]
    [InlineData(long.MaxValue, "7.999 EB")]
    public void Sizes_are_readable(long bytes, string text) => Assert.Equal(text, Util.GetBytesReadable(bytes));
}
