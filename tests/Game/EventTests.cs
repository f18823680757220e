using Lamplight.Game;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Play;

public sealed class EventTests : EngineTest
{
    [Fact]
    public void Handlers_run_in_order_those_with_a_value_first_and_a_broken_one_alone()
    {
        var told = new List<string>();
        void Plain() => told.Add("plain");
        void Once(string id) { told.Add("once " + id); EventController.Dispose<string>(EnumEvent.OnCurrencyChange, Once); }
        EventController.Register(EnumEvent.OnCurrencyChange, Plain);
        EventController.Register<string>(EnumEvent.OnCurrencyChange, _ => throw new InvalidOperationException("on purpose"));
        EventController.Register<string>(EnumEvent.OnCurrencyChange, Once);

        EventController.Invoke(EnumEvent.OnCurrencyChange, "M1");
        EventController.Invoke(EnumEvent.OnCurrencyChange, "M2");
        Assert.Equal(["once M1", "plain", "plain"], told);


        EventController.ResetAll();
        EventController.Invoke(EnumEvent.OnCurrencyChange);
        Assert.Equal(3, told.Count);
    }

    [Fact]
    public void Who_listens_for_another_value_is_an_error_in_the_log()
    {
        var errors = new List<string>();
        App.Logged += entry => errors.Add(entry.Message[..25]);
        EventController.Register<int>(EnumEvent.OnPropChange, _ => Assert.Fail("not for me"));
        EventController.Invoke(EnumEvent.OnPropChange);
        EventController.Invoke(EnumEvent.OnPropChange, "M1");
        Assert.Equal(["OnPropChange came with no", "OnPropChange came with St"], errors);
    }
}
