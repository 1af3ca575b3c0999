using System.Text;
using QV.Config;
using QV.Wire;

namespace Vantorial.Schema.Tests;

public sealed class JsonTests
{
    private static string Write(TJSONProtocol protocol, Action<TJSONProtocol> fields)
    {
        protocol.WriteStructBegin("Sample");
        fields(protocol);
        protocol.WriteFieldStop();
        protocol.WriteStructEnd();
        return Encoding.UTF8.GetString(protocol.Written);
    }

    private static void Fields(TJSONProtocol protocol)
    {
        protocol.WriteFieldBegin("count", TType.I32, 1);
        protocol.WriteI32(7);
        protocol.WriteFieldEnd();
        protocol.WriteFieldBegin("title", TType.String, 2);
        protocol.WriteString("ab");
        protocol.WriteFieldEnd();
        protocol.WriteFieldBegin("ids", TType.List, 3);
        protocol.WriteList(["x", "y"], Kinds.String);
        protocol.WriteFieldEnd();
        protocol.WriteFieldBegin("scores", TType.Map, 4);
        protocol.WriteMap(new() { ["x"] = 2 }, Kinds.String, Kinds.I32);
        protocol.WriteFieldEnd();
    }

    [Fact]
    public void Simple_JSON_has_field_names_and_indentation() => Assert.Equal(
        """
        {
            "count": 7,
            "title": "ab",
            "ids": [
                "x",
                "y"
            ],
            "scores": [
                {
                    "x": 2
                }
            ]
        }
        """, Write(new TSimpleJSONProtocol(), Fields));

    [Fact]
    public void Compact_JSON_is_a_single_line() =>
        Assert.Equal("""{"count":7,"title":"ab","ids":["x","y"],"scores":[{"x":2}]}""", Write(new TSimpleJSONCompactProtocol(), Fields));

    [Fact]
    public void Protocol_JSON_has_field_ids_and_types() => Assert.Equal(
        """{"1":{"i32":7},"2":{"str":"ab"},"3":{"lst":["str",2,"x","y"]},"4":{"map":["str","i32",1,{"x":2}]}}""", Write(new TJSONProtocol(), Fields));

    [Fact]
    public void Empty_collections_and_records_keep_their_brackets()
    {
        Assert.Equal("{\n}", Write(new TSimpleJSONProtocol(), _ => { }));
        Assert.Equal("{}", Write(new TSimpleJSONCompactProtocol(), _ => { }));
    }

    [Theory]
    [InlineData(0.1, "0.1")]
    [InlineData(1e-5, "1E-05")]
    [InlineData(0.1 + 0.2, "0.3")]
    [InlineData(1e15, "1E+15")]
    [InlineData(25, "25")]
    [InlineData(double.NaN, "\"NaN\"")]
    public void Numbers_have_15_digits(double value, string text) =>
        Assert.Equal($"{{\"n\":{text}}}", Write(new TSimpleJSONCompactProtocol(), protocol =>
        {
            protocol.WriteFieldBegin("n", TType.Double, 1);
            protocol.WriteDouble(value);
            protocol.WriteFieldEnd();
        }));

    [Fact]
    public void Numeric_keys_are_quoted_and_texts_are_escaped() =>
        Assert.Equal("""{"m":[{"5":"a\"\\\t\u0001/é"}],"b":"AQI"}""", Write(new TSimpleJSONCompactProtocol(), protocol =>
        {
            protocol.WriteFieldBegin("m", TType.Map, 1);
            protocol.WriteMap(new() { [5] = "a\"\\\t\u0001/é" }, Kinds.I32, Kinds.String);
            protocol.WriteFieldEnd();
            protocol.WriteFieldBegin("b", TType.String, 2);
            protocol.WriteBinary([1, 2]);
            protocol.WriteFieldEnd();
        }));

    [Fact]
    public void A_date_is_written_as_text()
    {
        var date = new DateTimeUTC { Year = 1970, Month = 12, Day = 31, Hour = 23, Minute = 59, Second = 9 };
        var protocol = new TSimpleJSONCompactProtocol();
        protocol.WriteStructBegin("Around");
        protocol.WriteFieldBegin("at", TType.Struct, 1);
        date.Write(protocol);
        protocol.WriteFieldEnd();
        protocol.WriteFieldBegin("next", TType.I32, 2);
        protocol.WriteI32(1);
        protocol.WriteStructEnd();
        Assert.Equal("""{"at":"1970/12/31  23:59:9  (0)","next":1}""", Encoding.UTF8.GetString(protocol.Written));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"1\":{\"str\":\"a")]
    [InlineData("{\"1\":{\"nix\":1}}")]
    [InlineData("{\"9\":{\"lst\":[\"str\",999999999]}}")]
    [InlineData("{\"1\":{\"str\":\"\\uZZZZ\"}}")]
    public void Invalid_JSON_is_a_protocol_error(string text) =>
        Assert.Throws<TProtocolException>(() => new TJSONProtocol(Encoding.UTF8.GetBytes(text)).Read<LocalizedString>());
}
