/*
 * Checks behaviour that generated records share, using a few of them as examples. Read decodes a
 * record from compact binary data given as hex, and Json writes one through the JSON protocol, so
 * most tests compare short texts. They cover unknown and missing fields, the order of members,
 * access by name, and records as keys.
 */
using System.Text;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Wire;

namespace Vantorial.Schema.Tests;

/// <summary>Tests the common behaviour of generated records with some examples.</summary>
public sealed class RecordTests
{
    private static T Read<T>(string hex) where T : QV.Wire.Record, new() => new TCompactProtocol(Convert.FromHexString(hex)).Read<T>();

    /// <summary>
    /// The record writes itself into the protocol, which collects UTF-8 bytes in Written.
    /// </summary>
    private static string Json(QV.Wire.Record record)
    {
        var protocol = new TSimpleJSONCompactProtocol();
        record.Write(protocol);
        return Encoding.UTF8.GetString(protocol.Written);
    }

    /// <summary>A reason, a detail of one letter, and an unknown field.</summary>
    [Theory]
    [InlineData("15D60F18016100", "Error(, ErrorReason: IAP_ReceiptInvalid, ErrorDetails: a)")]
    [InlineData("15904E18016100", "Error(, ErrorReason: 5000, ErrorDetails: a)")]
    [InlineData("15D60F1801615C1801780000", "Error(, ErrorReason: IAP_ReceiptInvalid, ErrorDetails: a)")]
    [InlineData("15D60F1801610804016200", "Error(, ErrorReason: IAP_ReceiptInvalid, ErrorDetails: b)")]
    public void Errors_with_unknown_reasons_and_fields_can_be_read(string bytes, string text) => Assert.Equal(text, Read<Error>(bytes).ToString());

    [Fact]
    public void Members_read_before_an_error_are_kept()
    {
        // The record starts with other values, so the test can see which ones the failed read has
        // replaced.
        var error = new Error(ErrorReason.NetworkCommunication, "cut off");
        // A popup without buttons.
        var cut = new TCompactProtocol(Convert.FromHexString("15D60F1801619C18016118016200" + "00"));
        Assert.Equal("required field Buttons not set", Assert.Throws<TProtocolException>(() => error.Read(cut)).Message);
        // Reading doesn't roll back: the reason and details that came before the faulty popup are
        // the new ones. After an exception, a record can be a mixture of old and new values.
        Assert.Equal("Error(, ErrorReason: IAP_ReceiptInvalid, ErrorDetails: a)", error.ToString());
    }

    [Fact]
    public void Texts_use_the_declaration_order_and_binary_data_the_id_order()
    {
        // Status is declared first but has the higher id, so the two outputs differ in order. The
        // text shows the enum by name, the JSON by number.
        var gate = new VipSubscriptionGate(VipStatus.Either) { Show = 3 };
        Assert.Equal("VipSubscriptionGate(, Status: Either, Show: 3)", gate.ToString());
        Assert.Equal("""{"show":3,"status":2}""", Json(gate));
    }

    /// <summary>
    /// A missing single record is printed as &lt;null&gt;, while a missing table leaves its place
    /// empty, just like a table without entries.
    /// </summary>
    [Fact]
    public void Texts_mark_missing_records_but_not_missing_tables() =>
        Assert.StartsWith("Data(, Settings: <null>, Board: <null>, Currencies: , ExperiencePotions: , ", new Data().ToString());

    /// <summary>
    /// A status that is absent from the data must raise an error, so that a default is not mistaken
    /// for a value that was read.
    /// </summary>
    [Fact]
    public void Defaults_do_not_replace_missing_required_fields() =>
        Assert.Equal("required field Status not set", Assert.Throws<TProtocolException>(() => Read<VipSubscriptionGate>("150600")).Message);

    [Fact]
    public void A_member_set_to_null_counts_as_set_but_is_not_written()
    {
        // IsSetKey tells that the member was assigned, even with null, whereas IsSet asks whether
        // it has a value. Writing follows the latter.
        var text = new LocalizedString { Key = null };
        Assert.True(text.IsSetKey);
        Assert.False(text.IsSet("Key"));
        Assert.Equal("{}", Json(text));
    }

    [Fact]
    public void Members_can_be_accessed_by_name()
    {
        QV.Wire.Record hero = new QV.Config.Hero();
        hero["Display"] = "Ida".ToLocalizedString();
        Assert.Equal("Ida", Assert.IsType<LocalizedString>(hero["Display"]).Value);
        Assert.True(hero.IsSet("Display"));
        // Names are case-sensitive. TryGet answers an unknown name with false, while the indexer
        // throws.
        Assert.False(hero.TryGet("display", out _));
        Assert.Throws<KeyNotFoundException>(() => hero["Dispaly"]);
    }

    [Fact]
    public void Records_used_as_keys_are_compared_by_value()
    {
        // The two keys are different objects with equal members. The second assignment must
        // replace the entry, so the output has one entry with the score 7; comparison by reference
        // would give two.
        var player = new Player { LeaderboardTopN = new() { [new("wins", "gold", 3)] = [] } };
        player.LeaderboardTopN[new("wins", "gold", 3)] = [new(7)];
        // JSON keys must be strings, so the key record is itself written as JSON and then escaped.
        Assert.Equal("""{"leaderboardTopN":[{"{\"leaderboardId\":\"wins\",\"leaderboardLeagueId\":\"gold\",\"divisionID\":3}":[{"score":7}]}]}""",
            Json(player));
        // Not every record is compared by value: two of this type with the same contents remain
        // different.
        Assert.NotEqual(new LocalizationData("en", []), new LocalizationData("en", []));
    }
}
