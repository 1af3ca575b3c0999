using QV.Config;
using QV.Wire;

namespace Vantorial.Schema.Tests;

public sealed class TinyProtocolTests
{
    private static void Field(TProtocol protocol, TType type, short id, Action write)
    {
        protocol.WriteFieldBegin("", type, id);
        write();
        protocol.WriteFieldEnd();
    }

    private static string Bytes(TCompactProtocol protocol) => Convert.ToHexString(protocol.Written);

    private static void Struct(TProtocol protocol, Action fields)
    {
        protocol.WriteStructBegin("");
        fields();
        protocol.WriteFieldStop();
        protocol.WriteStructEnd();
    }

    [Fact]
    public void Repeated_texts_are_written_as_indexes()
    {
        var protocol = new TTinyProtocol();
        Struct(protocol, () =>
        {
            Field(protocol, TType.String, 1, () => protocol.WriteString("abc"));
            Field(protocol, TType.List, 2, () => protocol.WriteList(["de", "abc"], Kinds.String));
            Field(protocol, TType.Struct, 3, () => Struct(protocol, () => Field(protocol, TType.String, 1, () => protocol.WriteString("de"))));
        });
        Assert.Equal("02" + "03616263" + "026465" + "1800" + "19280100" + "1C" + "18010000", Bytes(protocol));
    }

    [Fact]
    public void Each_record_has_its_own_string_table()
    {
        var protocol = new TTinyProtocol();
        new LocalizedString { Key = "abc" }.Write(protocol);
        new LocalizedString().Write(protocol);
        new LocalizedString { Value = "abc" }.Write(protocol);
        Assert.Equal("0103616263180000" + "0000" + "0103616263280000", Bytes(protocol));

        var reader = new TTinyProtocol(protocol.Written.ToArray());
        Assert.Equal("abc", reader.Read<LocalizedString>().Key);
        Assert.False(reader.Read<LocalizedString>().IsSetKey);
        Assert.Equal("abc", reader.Read<LocalizedString>().Value);
        Assert.Equal(0, reader.Left);
    }

    [Fact]
    public void Unknown_fields_and_wrong_types_are_skipped()
    {
        var protocol = new TTinyProtocol();
        Struct(protocol, () =>
        {
            Field(protocol, TType.I32, 1, () => protocol.WriteI32(5));
            Field(protocol, TType.Bool, 7, () => protocol.WriteBool(true));
            Field(protocol, TType.Map, 8, () => protocol.WriteMap(new() { ["x"] = [true, false] }, Kinds.String, Kinds.List(Kinds.Bool)));
            Field(protocol, TType.String, 40, () => protocol.WriteString("skipped"));
            Field(protocol, TType.String, 2, () => protocol.WriteString("kept"));
        });
        var read = new TTinyProtocol(protocol.Written.ToArray()).Read<LocalizedString>();
        Assert.Equal("kept", read.Value);
        Assert.False(read.IsSetKey);
    }

    [Fact]
    public void A_missing_required_field_is_named()
    {
        var error = Assert.Throws<TProtocolException>(() => new TTinyProtocol([0, 0]).Read<LocalizationData>());
        Assert.Equal("required field Language not set", error.Message);
        Assert.Equal("required field Strings not set",
            Assert.Throws<TProtocolException>(() => new LocalizationData { Language = "en" }.Write(new TTinyProtocol())).Message);
    }

    [Fact]
    public void A_repeated_key_keeps_its_position_and_gets_the_last_value()
    {
        var protocol = new TCompactProtocol([0x18, 1, (byte)'e', 0x9B, 3, 0x8C, 1, (byte)'a', 0, 1, (byte)'b', 0, 1, (byte)'a', 0x28, 1, (byte)'2', 0, 0]);
        var read = protocol.Read<LocalizationData>();
        Assert.Equal(["a", "b"], read.Strings.Keys);
        Assert.Equal("2", read.Strings["a"].Value);
    }

    [Theory]
    [InlineData(64, null)]
    [InlineData(65, "Depth limit exceeded")]
    public void The_nesting_depth_is_limited(int depth, string? message)
    {
        // A record whose unknown field 3 contains a record, and so on.
        byte[] bytes = [0, .. Enumerable.Repeat((byte)0x3C, depth - 1), .. new byte[depth]];
        var error = Xunit.Record.Exception(() => new TTinyProtocol(bytes).Read<LocalizedString>());
        Assert.Equal(message, error?.Message);
    }

    [Theory]
    [InlineData("")]
    [InlineData("01")]
    [InlineData("FFFFFFFF0F")]
    [InlineData("01FFFFFFFF07")]
    [InlineData("001800")]
    [InlineData("000019F8FFFFFFFF0F")]
    [InlineData("001BFFFFFFFF0F88")]
    [InlineData("00FFFFFFFFFFFFFFFFFFFF")]
    public void Damaged_input_causes_a_protocol_error(string hex) =>
        Assert.Throws<TProtocolException>(() => new TTinyProtocol(Convert.FromHexString(hex)).Read<LocalizationData>());

    [Fact]
    public void Messages_are_compressed_with_raw_deflate()
    {
        var bytes = Enumerable.Range(0, 100_000).Select(i => (byte)(i % 7)).ToArray();
        var packed = TZlibTransport.Deflate(bytes);
        Assert.NotEqual(0x78, packed[0]);
        Assert.Equal(bytes, TZlibTransport.Inflate(packed));
        Assert.Throws<TProtocolException>(() => TZlibTransport.Inflate(packed, limit: 1000));
        Assert.Throws<TProtocolException>(() => TZlibTransport.Inflate([0xFF, 0xFF]));
    }
}
