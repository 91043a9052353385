using Quarrymoor.Engine;
using Quarrymoor.Game.Sandbox.Widgets;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>
/// Brings values from the systems to the widgets (reading) and back (writing). A widget that nobody has touched writes back what the
/// system has already.
/// </summary>
public abstract class UIReadWriteParameterClass : Component
{
    public virtual void ReadParameters() { }

    public virtual void WriteParameters() { }

    public virtual void Init() { }

    /// <summary>Also for a window that is closed.</summary>
    public virtual void ReadParameters_Discrete() { }

    public virtual void WriteParameters_Discrete() { }

    protected static void ReadParam<T>(
        UICommonParamsHandler BaseCommonHandler,
        UILogic_Param_Handler? UIParams,
        UIParameterValue<T>? ParamHandler,
        T Value
    )
    {
        if (ParamHandler == null || UIParams == null)
            return;
        ParamHandler.BelongTo(BaseCommonHandler, UIParams);
        // a switch shows what the system says, whatever was tapped meanwhile
        if (ParamHandler is UIParameterBool)
            ParamHandler.NeedToWrite = false;
        ParamHandler.Value = Value;
        ParamHandler.SetParameterUI();
    }

    protected static void ReadParam(
        UICommonParamsHandler BaseCommonHandler,
        UILogic_Param_Handler? UIParams,
        UIParameterEnum? ParamHandler,
        Type CustomType,
        int Value
    )
    {
        if (ParamHandler == null || UIParams == null)
            return;
        ParamHandler.Handle.EnumStrings.Clear();
        ParamHandler.Handle.EnumStrings.AddRange(Enum.GetNames(CustomType));
        ReadParam(BaseCommonHandler, UIParams, ParamHandler, Value);
    }

    protected static T WriteParam<T>(
        UICommonParamsHandler BaseCommonHandler,
        UILogic_Param_Handler? UIParams,
        UIParameterValue<T>? ParamHandler,
        T value
    )
    {
        if (ParamHandler == null || UIParams == null)
            return value;
        ParamHandler.BelongTo(BaseCommonHandler, UIParams);
        if (!ParamHandler.NeedToWrite)
            return value;
        ParamHandler.NeedToWrite = false;
        return ParamHandler.Value;
    }

    /// <returns>the name of the value</returns>
    protected static string WriteParam(
        UICommonParamsHandler BaseCommonHandler,
        UILogic_Param_Handler? UIParams,
        UIParameterEnum? ParamHandler,
        Type CustomType,
        int Value
    )
    {
        if (ParamHandler == null || UIParams == null)
            return "";
        var names = ParamHandler.Handle.EnumStrings;
        return names[Math.Clamp(WriteParam(BaseCommonHandler, UIParams, ParamHandler, Value), 0, names.Count - 1)];
    }
}
