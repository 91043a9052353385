// What several surfaces have in common: where a point lies in its place, and the mist over what is not seen yet.
vec2 inPlace(vec3 p) { return clamp((p.xz + _GUVWOffset.xz)*_GUVW.xz, .005, .995); }
// a colour out of a ramp, from 0 below to 1 above
vec3 ramp(sampler2D colours, float where) { return textureLod(colours, vec2(.5, clamp(where, 0., 1.)*.9375 + .03125), 0.).rgb; }
// how high in the window something is drawn: the air behind it has the colour of that height
float inWindow(vec4 drawn) { return pow(clamp(drawn.y/drawn.w*.5 + .5, 0., 1.), _GFXAB_MaskPush.x); }

uniform sampler2D _GFXB_RampTexture, _GWFHTexture, _GWFDTexture;

// lies over what has been there: returns what is left of that, and adds its own light
float cover(vec4 colour, float amount, float rest, inout vec3 light) {
  amount = clamp(amount, 0., 1.)*colour.a;
  light += colour.rgb*colour.rgb*amount*rest;
  return rest*(1. - amount);
}
vec4 thick(sampler2D colours, float where) { return textureLod(colours, vec2(.5, clamp(where, 0., 1.)*.9375 + .03125), 0.); }

// deep rock fades into the air at its own height in the window; then comes what fog there is, low and far
float fogs(vec3 p, vec3 behind, out vec3 light) {
  light = vec3(0.);
  float rest = cover(vec4(behind, 1.), smoothstep(_GFXAB_FadeRange.y, _GFXAB_FadeRange.x, p.y)*_GFXAB_FadeAddMul.y + _GFXAB_FadeAddMul.x,
      1., light);
  if (_GWFHMultiply.x + _GWFHAdditive.x > 0.) {
    float low = clamp((_GWFHMaxValue.x - p.y)/max(.01, _GWFHMaxValue.x - _GWFHMinValue.x), 0., 1.);
    rest = cover(thick(_GWFHTexture, low + _GWFHUOffset.x), low*_GWFHMultiply.x + _GWFHAdditive.x, rest, light);
  }
  if (_GWFDMultiply.x + _GWFDAdditive.x > 0.) {
    float far = length(((p.xz + _GUVOffset.xy)*_GUV.xy - .5)/_GUV.xy);
    far = clamp((far - _GWFDMinValue.x)/max(.01, _GWFDMaxValue.x - _GWFDMinValue.x), 0., 1.);
    rest = cover(thick(_GWFDTexture, far + _GWFDUOffset.x), far*_GWFDMultiply.x + _GWFDAdditive.x, rest, light);
  }
  return rest;
}

#ifdef FOG_OF_WAR
uniform sampler2D _GFogOfWarTex;
// a tint leaves the shape of things in the mist, a fade nothing of them; sky is the air behind them
vec3 covered(vec3 colour, vec3 at, vec3 sky) {
  vec2 clear = texture(_GFogOfWarTex, inPlace(at)).rg;
  float t = _GDrift.x, drift = .5 + .5*sin(at.x*1.3 + 1.7*sin(at.z*.9 + t*.23) + t*.31)*sin(at.z*1.1 - t*.17);
  vec3 mist = mix(sky, _GCloud.rgb, .16 + .16*drift), shape = mix(mist, vec3(dot(colour, vec3(.3, .55, .15)))*mist*1.5, .55);
  if (_GFXAB_DepthRange.x > 0.) shape = mix(shape, mist, clamp(-at.y/_GFXAB_DepthRange.x, 0., 1.));     // what is deep vanishes
  return mix(mist, mix(shape, colour, clear.r), clear.g);
}
#endif
