// What several surfaces have in common: where a point lies in its place, and the mist over what is not seen yet.
vec2 inPlace(vec3 p) { return clamp((p.xz + _GUVWOffset.xz)*_GUVW.xz, .005, .995); }
// a colour out of a ramp, from 0 below to 1 above
vec3 ramp(sampler2D colours, float where) { return textureLod(colours, vec2(.5, clamp(where, 0., 1.)*.9375 + .03125), 0.).rgb; }
// how high in the window something is drawn: the air behind it has the colour of that height
float inWindow(vec4 drawn) { return pow(clamp(drawn.y/drawn.w*.5 + .5, 0., 1.), _GFXAB_MaskPush.x); }

#ifdef FOG_OF_WAR
uniform sampler2D _GFogOfWarTex;
// a tint leaves the shape of things in the mist, a fade nothing of them; sky is the air behind them
vec3 covered(vec3 colour, vec3 at, vec3 sky) {
  vec2 clear = texture(_GFogOfWarTex, inPlace(at)).rg;
  float t = _GTime.x, drift = .5 + .5*sin(at.x*1.3 + 1.7*sin(at.z*.9 + t*.23) + t*.31)*sin(at.z*1.1 - t*.17);
  vec3 mist = mix(sky, _GCloud.rgb, .16 + .16*drift), shape = mix(mist, vec3(dot(colour, vec3(.3, .55, .15)))*mist*1.5, .55);
  return mix(mist, mix(shape, colour, clear.r), clear.g);
}
#endif
